import { ApplicationRef, DestroyRef, inject, type WritableSignal } from '@angular/core';
import { isSameChoice, keepMissing, wantedChoice } from './former-choice';
import { leftByOptions } from './select-rules';

/** What the newest options have left, and what the form holds until it hears of that. */
interface LateReport {
  readonly left: unknown;
  readonly held: unknown;
  readonly report: () => void;
  readonly timer: ReturnType<typeof setTimeout>;
}

interface Choice {
  readonly bound: WritableSignal<unknown>;
  /** Whose it is, as long as what the options lack is to be kept for it. */
  readonly owner: () => object | undefined;
  /** It stays, whatever the options are. */
  readonly isFixed: () => boolean;
  /** An unchanged value must not count as the user's entry. */
  readonly report: (left: unknown, isChanged: boolean) => void;
}

/** What new options leave of a choice. The form hears of it a moment later: it can't take a value while the page is being updated. */
export class LeftChoice {
  private unreported: LateReport | undefined;
  private readonly application = inject(ApplicationRef);

  constructor(private readonly choice: Choice) {
    inject(DestroyRef).onDestroy(() => this.forget());
  }

  take(optionValues: readonly unknown[]): void {
    const { bound, isFixed, owner: ownerOf, report: tell } = this.choice;
    if (isFixed()) return;
    const owner = ownerOf();
    const held = this.unreported?.left === bound() ? this.unreported?.held : bound();
    const wanted = wantedChoice(held, owner);
    const left = leftByOptions(wanted, optionValues);
    if (left === undefined) return;
    bound.set(left);
    const report = (): void => {
      this.forget();
      // Something else has come since
      if (bound() !== left) return this.take(optionValues);
      if (owner) keepMissing(wanted, left, owner);
      tell(left, !isSameChoice(held, left));
    };
    clearTimeout(this.unreported?.timer);
    this.unreported = { left, held, report, timer: setTimeout(() => this.reportLate()) };
  }

  /** Before the user's next entry. */
  report(): void {
    this.unreported?.report();
  }

  /** On a busy computer the form can have another value by now, such as the stored one, that isn't drawn yet: that one counts. */
  private reportLate(): void {
    this.application.tick();
    this.report();
  }

  private forget(): void {
    clearTimeout(this.unreported?.timer);
    this.unreported = undefined;
  }
}
