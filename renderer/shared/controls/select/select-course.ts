import { ApplicationRef, DestroyRef, effect, inject, type Signal, signal, untracked } from '@angular/core';
import { announce, type SeekingSelect } from './awaited-names';
import { isChosen } from './choices';
import { forgetMissing, isSameChoice, keepMissing, missingOf } from './former-choice';
import { after, type Happenings } from './select-rules';
import type { SelectSearch } from './select-search';
import { isAnswered, type Offer, type SelectKind, type SelectValue } from './select-value';

/** What is decided elsewhere. */
export interface Facts {
  /** As the screen hands it on. */
  readonly chosen: unknown;
  /** Whose choice it is. */
  readonly owner: object | undefined;
  /** Counts how often the options have become others. */
  readonly begun: number;
  readonly offer: Offer;
  readonly isLocked: boolean;
  /** What is chosen stays, whatever is offered. */
  readonly isFixed: boolean;
}

/** What shows a select, and tells others of it. */
export interface SelectPage {
  readonly facts: Signal<Facts>;
  readonly search: SelectSearch;
  /** Whether the text in its field is marked. */
  readonly isMarked: () => boolean;
  readonly show: (value: SelectValue) => void;
  readonly tellMissed: (name: string) => void;
  readonly tellChosen: (chosen: unknown) => void;
  /** New options have left this much. An unchanged choice must not count as the user's entry. */
  readonly tellLeft: (chosen: unknown, isChanged: boolean) => void;
}

const nothing: Offer = {
  entries: [],
  isLoading: false,
  isOutdated: false,
  isUndecided: false,
  hasFailed: false,
  lacksChoice: false,
};

/** One thing after the other happens to a select: its value changes by the rules, and the page follows. */
export class SelectCourse implements SeekingSelect {
  readonly value: Signal<SelectValue>;
  private readonly state;
  /** From then on new options take away what they don't offer. */
  isShown = false;
  private known: Partial<Facts> = { begun: 0 };
  private later: ReturnType<typeof setTimeout> | undefined;
  private readonly application = inject(ApplicationRef);

  constructor(
    kind: SelectKind,
    private readonly page: SelectPage,
  ) {
    const field = { isLocked: false, isOpen: false, text: '', isSpent: false };
    this.state = signal<SelectValue>({ kind, chosen: undefined, offer: nothing, names: [], ...field });
    this.value = this.state.asReadonly();
    inject(DestroyRef).onDestroy(() => {
      clearTimeout(this.later);
      announce(this, { names: [], missed: undefined });
    });
    // Before the page is drawn: it shows the options together with what they leave of a choice
    effect(() => {
      page.facts();
      untracked(() => this.hear());
      this.isShown = true;
    });
  }

  /** Something that its user does, or that follows from it. */
  act<Name extends keyof Happenings>(name: Name, detail: Happenings[Name]): void {
    this.hear();
    const before = this.state();
    const { chosen, missed, offer } = this.change(name, detail);
    if (missed !== undefined && missed !== before.missed && !offer.hasFailed) this.page.tellMissed(missed);
    if (chosen === before.chosen) return;
    const { owner } = this.known;
    if (!before.kind.multiple) forgetMissing(owner);
    else if (owner) {
      if (before.unheard) keepMissing(before.unheard.missing, owner, before.unheard.held);
      keepMissing(missingOf(owner), owner, chosen);
    }
    this.page.tellChosen(chosen);
  }

  tell(): void {
    this.change('told', undefined);
  }

  write(chosen: unknown): void {
    this.change('written', { chosen, missing: missingOf(this.page.facts().owner) });
  }

  /** With another record. */
  beginAgain(): void {
    forgetMissing(this.page.facts().owner);
    this.change('givenUp', undefined);
    this.change('begun', undefined);
  }

  /** Whatever happens next, it happens to what there is by now, drawn or not. */
  private hear(): void {
    const { known } = this;
    const { begun, owner } = this.page.facts();
    // In a list of rows it can stand for another row's by now
    if (owner !== known.owner) this.change('givenUp', undefined);
    if (begun !== known.begun) this.page.search.ask(this.change('begun', undefined));
    // Among other options, a typed name is being looked for by now
    this.known = this.page.facts();
    const { chosen, offer, isLocked, isFixed } = this.page.facts();
    if (chosen !== known.chosen) this.write(chosen);
    if (offer !== known.offer) {
      const missing = missingOf(owner);
      // One that was hidden meanwhile, as some are without a template, can have again what was missing then
      const isJudged = this.isShown || [missing].flat().some(isChosen);
      this.change('offered', { offer, missing, isFixed: isFixed || !isJudged });
    }
    if (isLocked !== known.isLocked) this.change('locked', isLocked);
    const { isOpen, isSpent } = this.state();
    const isMarked = isOpen && this.page.isMarked();
    if (isMarked !== isSpent) this.change('marked', isMarked);
  }

  private change<Name extends keyof Happenings>(name: Name, detail: Happenings[Name]): SelectValue {
    const before = this.state();
    const value = after(before, name, detail);
    if (value === before) return value;
    this.state.set(value);
    announce(this, value);
    this.page.show(value);
    this.page.search.follow(before, value);
    // A form can't take a value while the page is being updated
    if (value.unheard || value.names.length > 0) this.later ??= setTimeout(() => this.settle());
    return value;
  }

  /** What new options have left, and names that were looked for. */
  private settle(): void {
    this.later = undefined;
    // On a busy computer the form can have another value by now, such as the stored one, that isn't drawn yet: that one counts
    if (this.state().unheard) this.application.tick();
    this.hear();
    const { chosen, unheard } = this.state();
    const { owner } = this.known;
    if (unheard) {
      if (owner) keepMissing(unheard.missing, owner, unheard.held);
      this.change('heard', undefined);
      this.page.tellLeft(chosen, !isSameChoice(unheard.held, chosen));
    }
    if (isAnswered(this.state())) this.act('answered', undefined);
  }
}
