import { randomFrom } from '../../../standin/server/world/random';
import type { Choice, Entry, Hands, HandsNeed } from './hands';
import { Mouse } from './mouse';
import { isPanelOpen, labelOf, openOptions, textOf } from './options';
import { Stuck } from './waiting';

/** The browser's own keys: they do what each field makes of them. */
interface KeyWindow {
  /** Also several at once: "Control+A". */
  strike(key: string): Promise<void>;
}

/** Between two keys of somebody who types quickly. */
const stroke = 60;

/** How dates and times are typed; from a year of four digits the browser goes on to the hour by itself. */
const digitsOf: Record<string, (value: string) => string[]> = {
  date: (value) => [...value.slice(5, 7), ...value.slice(8, 10), ...value.slice(0, 4)],
  time: (value) => {
    const hour = Number(value.slice(0, 2));
    return [...String(hour % 12 || 12).padStart(2, '0'), ...value.slice(3, 5), hour < 12 ? 'a' : 'p'];
  },
  'datetime-local': (value) => {
    const [date = '', time = ''] = value.split('T');
    return [...digitsOf['date']!(date), ...digitsOf['time']!(time)];
  },
};

/** One of several, which the next press takes out. */
const isChosen = (option: HTMLElement): boolean => option.matches('[aria-multiselectable] .vtx-option-chosen');

/** Goes to a field as somebody does with Tab, and works there by keys alone. */
export class Keyboard implements Hands {
  private readonly mouse: Mouse;

  constructor(private readonly around: HandsNeed) {
    this.mouse = new Mouse(around);
  }

  async press(element: HTMLElement): Promise<void> {
    // The signs in a select are for the mouse: by keyboard, its options take back what is chosen
    if (element.closest('.vtx-select')) return this.mouse.press(element);
    if (element.matches('[aria-haspopup=menu][aria-expanded=true]')) return this.strike('Escape');
    await this.reach(element);
    const isBox = element.matches('[type=checkbox], [type=radio]');
    const isLink = element.matches('a');
    await this.strike(isBox || (!isLink && this.half(textOf(element))) ? 'Space' : 'Enter');
  }

  async type(field: HTMLInputElement | HTMLTextAreaElement, { text, enters }: Entry): Promise<void> {
    // Nobody types these
    if (/^(color|range)$/.test(field.type)) return this.mouse.type(field, { text });
    await this.reach(field);
    const digits = digitsOf[field.type]?.(text);
    if (digits) await this.strike(...digits);
    else await this.strike('Control+A', ...(text === '' ? ['Delete'] : text));
    if (enters) return this.strike('Enter');
    do await this.strike('Tab');
    while (document.activeElement === field);
  }

  async choose(select: HTMLElement, { search, wanted }: Choice): Promise<void> {
    const value = await wanted();
    await this.reach(select);
    if (select instanceof HTMLSelectElement) return this.chooseNative(select, value);
    if (search !== undefined) {
      await this.strike(...(search === '' ? ['ArrowDown', 'Delete'] : search));
      await this.around.waiting.ifAtEase();
      if (value !== '') await this.goTo(value);
    } else if (value === '') await this.strike('ArrowDown');
    else await this.name(value, select);
    // A busy page opens the list late, and nobody closes what isn't there yet
    if (value === '' && !isPanelOpen()) await this.look();
    // Escape would give up a name that is still being looked for
    if (isPanelOpen()) await this.strike(value === '' ? 'Escape' : 'Tab');
  }

  /** Types as much of an option's name as tells it from the others. */
  private async name(value: string, select: HTMLElement): Promise<void> {
    const isGrouped = select.closest('vtx-select-optgroup, vtx-multi-select-optgroup') !== null;
    const name = isGrouped ? value.replace(/^.*?: /, '') : value;
    const end = this.half(value) ? 'Enter' : 'Tab';
    const isOnly = (options: readonly HTMLElement[]): boolean =>
      options.length === 1 && labelOf(options[0]!) === value && !isChosen(options[0]!);
    const { waiting } = this.around;
    for (const key of name) {
      await this.strike(key);
      if (!waiting.isAtEase) continue;
      await waiting.rest();
      // With Enter somebody passes over what is chosen already
      if (isOnly(openOptions().filter((option) => end === 'Tab' || !isChosen(option)))) return this.strike(end);
    }
    const named = (): HTMLElement[] => openOptions().filter((option) => textOf(option) === name);
    // Who is in a hurry types all of it, and looks whether it is there
    await waiting.reachFor(`the option ${value}`, () => named()[0]);
    if (isOnly(named())) return this.strike(end);
    // It is chosen already, or another one has the same name
    await this.goTo(value);
  }

  private async goTo(value: string): Promise<void> {
    const isThere = (option: HTMLElement): boolean => option.matches('.vtx-option-marked') && labelOf(option) === value;
    for (let count = 0; count < 400; count++) {
      if (openOptions().some(isThere)) {
        // Until the server has searched, Enter is about what was typed, unless the arrow keys have led to an entry
        if (count === 0 && !this.around.waiting.isAtEase) await this.strike('ArrowDown', 'ArrowUp');
        return this.strike('Enter');
      }
      await this.strike('ArrowDown');
      await this.look();
    }
    throw new Stuck(`the option ${value} by keyboard`);
  }

  /** Whoever goes by what is shown waits until a busy page has drawn it. */
  private async look(): Promise<void> {
    const { clock } = this.around;
    const end = clock.elapsed;
    while (!clock.hasDealtWith(end)) await clock.pass(50);
  }

  private async chooseNative(select: HTMLSelectElement, value: string): Promise<void> {
    const wanted = [...select.options].find((option) => option.value === value);
    for (const key of wanted ? textOf(wanted) : '') {
      if (select.value === value) break;
      await this.strike(key);
    }
    await this.strike('Tab');
  }

  private async reach(element: HTMLElement): Promise<void> {
    // The Tab key leads out of no menu
    if (document.querySelector('.vtx-menu') && !element.closest('.vtx-menu')) await this.strike('Escape');
    (document.activeElement as HTMLElement | null)?.blur();
    element.focus({ preventScroll: true });
    if (document.activeElement !== element) throw new Stuck(`no keyboard reaches ${element.outerHTML.slice(0, 200)}`);
  }

  /** Half of them, always the same. */
  private half(name: string): boolean {
    return randomFrom(name)() < 0.5;
  }

  private async strike(...keys: string[]): Promise<void> {
    for (const key of keys) {
      await (window as unknown as KeyWindow).strike(key);
      await this.around.clock.pass(stroke);
    }
  }
}
