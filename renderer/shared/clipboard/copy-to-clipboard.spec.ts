import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { setUpPage } from '../../testing/page-testing';
import { CopyToClipboardComponent } from './copy-to-clipboard.component';

it('tells in its tooltip that it has copied', async () => {
  setUpPage();
  vi.stubGlobal('navigator', { clipboard: { writeText: () => Promise.resolve() } });
  const fixture = TestBed.createComponent(CopyToClipboardComponent);
  fixture.componentRef.setInput('data', 'u-7');
  await fixture.whenStable();
  const button = (fixture.nativeElement as HTMLElement).querySelector('button')!;
  const tooltip = (): string | undefined => document.querySelector('[role=tooltip]')?.textContent;
  button.dispatchEvent(new Event('mouseenter'));
  button.dispatchEvent(new Event('pointermove'));
  await vi.waitFor(() => expect(tooltip()).toBe('Copy'));
  button.click();
  await vi.waitFor(() => expect(tooltip()).toBe('Copied'));
});
