import type { PageClock } from './clock';
import type { Waiting } from './waiting';

export interface Entry {
  text: string;
  /** Whether Enter is pressed afterwards. */
  enters?: boolean;
}

export interface Choice {
  /** What is typed to find it. */
  search?: string;
  /** The option that is wanted, once they are there; none closes the select again. */
  wanted: () => Promise<string>;
}

/** What somebody does things with. */
export interface Hands {
  press(element: HTMLElement): Promise<void>;
  type(field: HTMLInputElement | HTMLTextAreaElement, entry: Entry): Promise<void>;
  choose(select: HTMLElement, choice: Choice): Promise<void>;
}

export interface HandsNeed {
  clock: PageClock;
  waiting: Waiting;
}

/** In the others Enter opens what picks a value, or begins a line. */
export const sendingWithEnter = 'input:not([type=color], [type=range])';

/** What Enter presses in a field of a form. */
export const sendingButton = ({ form }: Pick<HTMLInputElement, 'form'>): HTMLButtonElement | undefined =>
  [...(form?.elements ?? [])].find(
    (element): element is HTMLButtonElement => element instanceof HTMLButtonElement && element.type === 'submit',
  );

/** A form without such a button is sent, too, if it has only one field. */
export function sendForm(field: Pick<HTMLInputElement, 'form'>): void {
  const button = sendingButton(field);
  if (button) button.click();
  else if (field.form?.querySelectorAll('input:not([type=checkbox], [type=radio])').length === 1)
    field.form.requestSubmit();
}
