import { computed, inject, Signal } from '@angular/core';
import { Translator } from './translator.service';

/** Titles that stand in every row, translated once for the whole table. */
export function rowTexts<Name extends string>(texts: Record<Name, string>): Signal<Record<Name, string>> {
  const translator = inject(Translator);
  return computed(
    () =>
      Object.fromEntries(
        Object.entries<string>(texts).map(([name, text]) => [name, translator.translate(text)]),
      ) as Record<Name, string>,
  );
}
