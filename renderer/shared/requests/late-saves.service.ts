import { afterNextRender, ElementRef, inject, Injectable, Injector } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Subject } from 'rxjs';

/** Tells of what outlasted its page and is done: a form's or a modal's save, or a deletion. */
@Injectable({ providedIn: 'root' })
export class LateSaves {
  private readonly done = new Subject<void>();
  readonly done$ = this.done.asObservable();

  tell(): void {
    this.done.next();
  }
}

/** For a list or a page with modals: who came there during a save has it without what was saved. `run` loads it anew. */
export function whenSavedLate(run: () => void): void {
  const injector = inject(Injector);
  let isDrawn = !inject(ElementRef, { optional: true });
  if (!isDrawn) afterNextRender(() => (isDrawn = true));
  inject(LateSaves)
    .done$.pipe(takeUntilDestroyed())
    // On a busy computer it can come before the page has been drawn at all, which doesn't know yet what to load
    .subscribe(() => (isDrawn ? run() : afterNextRender(run, { injector })));
}
