import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { ToolRowsDirective } from '.';

@Component({
  hostDirectives: [ToolRowsDirective],
  template: `
    <div role="tablist">
      <button role="tab">Status</button>
      <button role="tab" aria-selected="true">Timeline</button>
    </div>
    <nav data-one-stop>
      <a href="#/edit">Edit</a>
      <input />
      <button disabled>Resting</button>
      @if (mayDelete()) {
        <button>Delete</button>
      }
      <button tabindex="-1">Closed</button>
      <div role="toolbar"><button>Inner</button></div>
    </nav>
    <div data-one-stop="vertical"><button>Up</button><button>Down</button></div>
  `,
})
class RowsComponent {
  readonly mayDelete = signal(true);
}

it('makes each row of tools or tabs one stop, in which every control can be reached', async () => {
  const fixture = TestBed.createComponent(RowsComponent);
  document.body.append(fixture.nativeElement as Node);
  await fixture.whenStable();
  const name = (element: Element | null): string => element?.textContent.trim() || (element?.tagName ?? '');
  const press = (key: string, keyCode: number): string => {
    const event = new KeyboardEvent('keydown', { key, keyCode, bubbles: true, cancelable: true });
    (document.activeElement ?? document.body).dispatchEvent(event);
    return name(document.activeElement);
  };
  /** What the Tab key would stop at, were it pressed now. */
  const stops = (): string[] => {
    press('Tab', 9);
    return [...document.querySelectorAll<HTMLElement>('a, input, button:not(:disabled)')]
      .filter(({ tabIndex }) => tabIndex === 0)
      .map(name);
  };
  expect(stops()).toEqual(['Timeline', 'Edit', 'INPUT', 'Inner', 'Up']);

  document.querySelector('a')!.focus();
  expect(press('ArrowRight', 39)).toBe('Delete');
  // The control in use is the stop, or the next key would stay in the row
  expect(stops()).toEqual(['Timeline', 'INPUT', 'Delete', 'Inner', 'Up']);
  expect([press('ArrowRight', 39), press('End', 35), press('Home', 36), press('ArrowDown', 40)]).toEqual([
    'Edit',
    'Delete',
    'Edit',
    'Edit',
  ]);
  document.querySelector('input')!.focus();
  expect(press('ArrowRight', 39)).toBe('INPUT');
  document.querySelector<HTMLElement>('[data-one-stop=vertical] button')!.focus();
  expect(press('ArrowDown', 40)).toBe('Down');

  // What was used last may be gone
  press('Home', 36);
  document.querySelector<HTMLElement>('nav > button:not(:disabled)')!.focus();
  document.body.focus();
  fixture.componentInstance.mayDelete.set(false);
  await fixture.whenStable();
  expect(stops()).toEqual(['Timeline', 'Edit', 'INPUT', 'Inner', 'Up']);
});
