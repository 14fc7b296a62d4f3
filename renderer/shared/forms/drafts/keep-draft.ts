import { computed, DestroyRef, effect, inject, Signal, signal, untracked, WritableSignal } from '@angular/core';
import { Router } from '@angular/router';
import { isEqual } from '../merge/merged';
import { Entries, entriesSince, withEntries } from './entries-since';
import { FormDrafts } from './form-drafts.service';

/**
 * For a form without a `FormState`, where a field of the component is set: what was typed comes back, until it is what is
 * stored. Tells whether it did: the form has to say so.
 */
export function keepDraft<Model extends object>(record: WritableSignal<Model>, stored: () => Model): Signal<boolean> {
  const resumed = signal(false);
  const drafts = inject(FormDrafts);
  const place = inject(Router).url;
  // The screen's inputs are set only when it is drawn for the first time
  effect(() =>
    untracked(() => {
      const draft = drafts.find(place) as Entries<Model> | undefined;
      if (!draft) return;
      record.update((current) => withEntries(current, draft));
      resumed.set(true);
    }),
  );
  inject(DestroyRef).onDestroy(() => {
    const entries = entriesSince(stored(), record());
    if (entries) drafts.keep(place, entries);
    else drafts.drop(place);
  });
  return computed(() => resumed() && !isEqual(stored(), record()));
}
