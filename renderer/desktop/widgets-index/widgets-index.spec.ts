import { TestBed } from '@angular/core/testing';
import { describe, expect, it, vi } from 'vitest';
import { newCustomWidget } from '../../../src/bridge/custom-widget';
import { setUpPage } from '../../testing/page-testing';
import { WidgetsIndexComponent } from './widgets-index.component';

async function setUp(running: string[]) {
  const customWidgets = Object.fromEntries(
    ['one', 'two'].map((key) => [key, { ...newCustomWidget(key), name: `Widget ${key}` }]),
  );
  const { desktopApi } = setUpPage({
    desktopApi: {
      getSettings: () => Promise.resolve({ customWidgets }),
      getRunningCustomWidgets: () => Promise.resolve(JSON.stringify(running)),
    },
  });
  const fixture = TestBed.createComponent(WidgetsIndexComponent);
  const page = fixture.nativeElement as HTMLElement;
  await vi.waitFor(() => expect(page.querySelectorAll('tbody tr')).toHaveLength(2));
  const buttons = (place: ParentNode = page) =>
    [...place.querySelectorAll<HTMLElement>('.btn')].map((button) => button.textContent.trim());
  const click = async (text: string, place: ParentNode = page) => {
    [...place.querySelectorAll<HTMLElement>('.btn')].find((button) => button.textContent.trim() === text)!.click();
    await fixture.whenStable();
  };
  const row = (index: number) => page.querySelectorAll('tbody tr')[index]!;
  return { desktopApi, fixture, page, buttons, click, row };
}

describe('the list of status widgets', () => {
  it('offers what fits each widget, and follows windows that close by themselves', async () => {
    const { desktopApi, fixture, buttons, click, row } = await setUp([]);
    await click('Start all widgets');
    expect(desktopApi.callsOf('startCustomWidget')).toEqual([['one'], ['two']]);
    expect(buttons()).toContain('Stop all widgets');
    expect(buttons(row(0))).toEqual(['Stop', 'Edit', 'Apply']);

    desktopApi.fire('onWidgetClose', '["two"]');
    await fixture.whenStable();
    expect(buttons(row(0))).toEqual(['Start', 'Edit', 'Delete']);
    expect(buttons().filter((text) => text.endsWith('all widgets'))).toEqual([]);
  });

  it('deletes a widget with its saved window position', async () => {
    const { desktopApi, click, row, page } = await setUp(['two']);
    await click('Delete', row(0));
    await click('Delete', document.querySelector('.cdk-dialog-container')!);
    await vi.waitFor(() => expect(desktopApi.callsOf('deleteWidgetFile')).toEqual([['one']]));
    const [[path, json] = []] = desktopApi.callsOf('setStoreVals') as [string, string][];
    expect([path, Object.keys(JSON.parse(json!) as object)]).toEqual(['customWidgets', ['two']]);
    expect(page.querySelectorAll('tbody tr')).toHaveLength(1);
  });
});
