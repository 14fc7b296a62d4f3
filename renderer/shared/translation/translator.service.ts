import { computed, inject, Injectable } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TranslocoService } from '@jsverse/transloco';
import { asapScheduler, observeOn, scan } from 'rxjs';

export type Translate = (text: string, placeholders?: Record<string, unknown>) => string;

/** Translates inside computed values, which then follow the language. Templates use the `transloco` pipe. */
@Injectable({ providedIn: 'root' })
export class Translator {
  private readonly transloco = inject(TranslocoService);
  private readonly changes = toSignal(
    this.transloco.events$.pipe(
      scan((count) => count + 1, 0),
      // The first text of a language loads it while the page is being drawn, where no signal may change
      observeOn(asapScheduler),
    ),
    { initialValue: 0 },
  );

  /** Each text is looked up once: the titles of state icons stand thousands of times on a page. */
  private readonly known = computed(() => {
    this.changes();
    return new Map<string, string>();
  });

  translate(text: string, placeholders?: Record<string, unknown>): string {
    const known = this.known();
    if (placeholders) return this.transloco.translate<string>(text, placeholders);
    let translation = known.get(text);
    if (translation === undefined) {
      translation = this.transloco.translate<string>(text);
      known.set(text, translation);
    }
    return translation;
  }
}
