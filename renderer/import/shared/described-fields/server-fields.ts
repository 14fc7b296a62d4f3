import { Signal, signal } from '@angular/core';
import type { Observable } from 'rxjs';
import { Loaded, ShownValue } from '../../../shared/loaders';
import type { DescribedConfiguration, DynamicalFormField } from './described-fields.records';
import { fieldsOf } from './described-fields.rules';

/** What drawing them needs. */
export interface ShownFields {
  readonly kind: Signal<string>;
  readonly answer: ShownValue<DescribedConfiguration<unknown>>;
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
      this.taken?.(answer.config.config, fields);
    },
  });
  private readonly chosen = signal('');
  readonly kind = this.chosen.asReadonly();
  private taken: ((defaults: Defaults, fields: DynamicalFormField[]) => void) | undefined;

  constructor(private readonly ask: (kind: string) => Observable<DescribedConfiguration<Defaults>>) {}

  /** Without a kind there are no settings. `taken` gets the values that the server proposes. */
  load(kind: string | null | undefined, taken?: (defaults: Defaults, fields: DynamicalFormField[]) => void): void {
    this.answer.clear();
    this.taken = taken;
    this.chosen.set(kind ?? '');
    if (kind) this.answer.load();
  }
}
