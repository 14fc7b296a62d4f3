import type { OptionsFrom } from '../options/options-from';
import { Pause } from '../options/pause';
import { searchOf, type SelectValue } from './select-value';

/** Has the options looked for that a select's value wants. */
export class SelectSearch {
  private readonly pause = new Pause();
  private calledFor = '';

  constructor(
    private readonly source: () => OptionsFrom | undefined,
    /** The screen's own way, in place of the source's. */
    private readonly callback: () => ((text: string) => void) | undefined,
    private readonly time: () => number,
  ) {}

  /** Whoever opens it, and the next name, also has it ask once more for what could not be loaded. */
  follow(before: SelectValue, value: SelectValue): void {
    const isSame = searchOf(value) === searchOf(before);
    const isNextName = value.names.length > 0 && value.names !== before.names;
    const isAskedAgain = isNextName || (value.isOpen && !before.isOpen);
    if (isSame && !isAskedAgain) return;
    const source = this.source();
    if (this.callback() || source?.searches) this.ask(value, isSame ? 0 : undefined);
    else if (isAskedAgain && source?.failed()) source.load();
  }

  ask(value: SelectValue, pause = this.time()): void {
    const text = searchOf(value);
    const time = value.names.length > 0 ? 0 : pause;
    const callback = this.callback();
    if (!callback) return this.source()?.look?.(text, time);
    if (text === this.calledFor) return this.pause.end();
    this.pause.begin(time, () => callback((this.calledFor = text)));
  }
}
