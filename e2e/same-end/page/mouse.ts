import { type Choice, type Entry, type Hands, type HandsNeed, sendForm } from './hands';
import { findOption, isPanelOpen } from './options';
import { breath } from './waiting';

const focusable = 'a[href], button, input, select, textarea, [tabindex], [contenteditable=true]';

export function pointer(element: HTMLElement, ...names: string[]): boolean {
  const place = element.getBoundingClientRect();
  const settings = {
    bubbles: true,
    cancelable: true,
    composed: true,
    clientX: place.x + place.width / 2,
    clientY: place.y + place.height / 2,
    button: 0,
    detail: 1,
    view: window,
  };
  return names
    .map((name) =>
      element.dispatchEvent(
        name.startsWith('pointer')
          ? new PointerEvent(name, { ...settings, pointerId: 1, pointerType: 'mouse', isPrimary: true })
          : new MouseEvent(name, settings),
      ),
    )
    .every(Boolean);
}

const point = (element: HTMLElement): boolean =>
  pointer(element, 'pointerover', 'pointerenter', 'mouseover', 'mouseenter', 'pointermove', 'mousemove');

/** A finger stays down for longer, but what it is on must not change under it: no answer comes so soon. */
const held = 4;

/** Whether the page leaves the key to the browser. */
export function pressKey(key: 'Escape' | 'Enter'): boolean {
  const target = document.activeElement ?? document.body;
  const keyCode = { Escape: 27, Enter: 13 }[key];
  const [isLeft] = ['keydown', 'keyup'].map((name) =>
    target.dispatchEvent(new KeyboardEvent(name, { key, code: key, keyCode, bubbles: true, cancelable: true })),
  );
  return isLeft!;
}

/** All at once, as if it were pasted. */
export function fill(element: HTMLInputElement | HTMLTextAreaElement, text: string): void {
  element.focus({ preventScroll: true });
  // Nothing in the place of nothing is no entry
  if (text === '' && element.value === '') return;
  const prototype = element instanceof HTMLTextAreaElement ? HTMLTextAreaElement.prototype : HTMLInputElement.prototype;
  Object.getOwnPropertyDescriptor(prototype, 'value')!.set!.call(element, text);
  element.dispatchEvent(new InputEvent('input', { bubbles: true, inputType: 'insertText', data: text }));
}

/** Presses, opens lists and picks from them; what is typed comes in one go. */
export class Mouse implements Hands {
  constructor(private readonly around: HandsNeed) {}

  /** What the pressed button does meets a page that has seen the former field left. */
  async press(element: HTMLElement): Promise<void> {
    const { clock } = this.around;
    point(element);
    if (pointer(element, 'pointerdown', 'mousedown')) {
      const target = element.closest<HTMLElement>(focusable);
      if (target) target.focus({ preventScroll: true });
      else (document.activeElement as HTMLElement | null)?.blur();
    }
    // A busy page hears of both at once, before it has drawn anything
    if (!clock.burden) await clock.pass(held);
    pointer(element, 'pointerup', 'mouseup');
    if (element.isConnected) pointer(element, 'click');
  }

  type(field: HTMLInputElement | HTMLTextAreaElement, { text, enters }: Entry): Promise<void> {
    const former = field.value;
    fill(field, text);
    const isSent = enters && pressKey('Enter');
    // Fields tell of a change when they are left, and before they send their form
    if (field.value !== former) field.dispatchEvent(new Event('change', { bubbles: true }));
    if (isSent) sendForm(field);
    if (!enters) field.blur();
    return Promise.resolve();
  }

  async choose(select: HTMLElement, { search, wanted }: Choice): Promise<void> {
    const { clock, waiting } = this.around;
    if (select instanceof HTMLSelectElement) {
      const value = await wanted();
      // Browsers don't tell of a value that is chosen once more
      if (value === select.value || ![...select.options].some((option) => option.value === value)) return;
      select.value = value;
      for (const name of ['input', 'change']) select.dispatchEvent(new Event(name, { bubbles: true }));
      return;
    }
    await this.press(select);
    await clock.pass(breath);
    if (search !== undefined) {
      fill(select as HTMLInputElement, search);
      await waiting.ifAtEase();
    }
    const value = await wanted();
    if (value !== '') {
      const name = `the option ${value}`;
      const find = (): HTMLElement | undefined => findOption(value);
      // A pointer that moves over the list can have it drawn anew, and another option come below it
      point(await waiting.reachFor(name, find));
      await this.press(await waiting.until(name, find));
    }
    await clock.pass(50);
    if (isPanelOpen()) pressKey('Escape');
  }
}
