import { computed, Signal, signal } from '@angular/core';
import type { Observable } from 'rxjs';
import type { AwaitedValues } from '../../../shared/forms';
import { Loaded, ShownValue } from '../../../shared/loaders';
import type { DescribedConfiguration, DynamicalFormField } from './described-fields.records';
import { fieldsOf } from './described-fields.rules';

/** What drawing them needs. */
export interface ShownFields {
  readonly kind: Signal<string>;
  readonly answer: ShownValue<DescribedConfiguration<unknown>>;
}

interface Question<Defaults> {
  /** The record has no settings for this kind yet: nothing is saved before they are there. */
  isNeeded: boolean;
  /** Gets the values that the server proposes. */
  taken?: (defaults: Defaults, fields: DynamicalFormField[]) => void;
}

/**
 * The settings that the server describes for a chosen kind of source. A new kind takes the former one's fields away at
 * once, and only the answer for the newest one counts: what is drawn always belongs to what is chosen.
 */
export class ServerFields<Defaults = Record<string, unknown>> implements ShownFields {
  readonly answer = new Loaded<DescribedConfiguration<Defaults>>({
    load: () => this.ask(this.kind()),
    taken: (answer) => {
      const fields = fieldsOf(answer);
      for (const { ngModel, type } of fields) this.known.set(ngModel, type === 'password' || !!this.known.get(ngModel));
      this.question().taken?.(answer.config.config, fields);
    },
  });
  private readonly chosen = signal('');
  readonly kind = this.chosen.asReadonly();
  private readonly question = signal<Question<Defaults>>({ isNeeded: false });
  /** Whether they are secrets, for all kinds that were chosen: what was typed for a former one can still be in the record. */
  private readonly known = new Map<string, boolean>();

  constructor(private readonly ask: (kind: string) => Observable<DescribedConfiguration<Defaults>>) {}

  /** Without a kind there are no settings. */
  load(kind: string | null | undefined, question: Question<Defaults>): void {
    this.answer.clear();
    this.question.set(question);
    this.chosen.set(kind ?? '');
    if (kind) this.answer.load();
  }

  /** For a form page's `laterLabels`: choices show no messages of their own. */
  readonly labels = computed((): Readonly<Record<string, string>> => {
    const answer = this.answer.value();
    return Object.fromEntries(answer ? fieldsOf(answer).map(({ ngModel, label }) => [ngModel, label]) : []);
  });

  /** For a form's `awaits`. */
  readonly awaited = (): readonly AwaitedValues[] => (this.question().isNeeded ? [this.answer] : []);

  /** For a form's `secrets`. */
  readonly secrets = (): string[] => this.names().filter((name) => this.known.get(name));

  /** Of all settings that a record can have by now. */
  readonly names = (): string[] => [...this.known.keys()];
}
