import { DestroyRef, inject, signal } from '@angular/core';
import { HttpErrorResponse } from '@angular/common/http';
import type { Observable } from 'rxjs';
import { toldInPlace } from '../requests';

export interface RunRequest<Item> {
  items: readonly Item[];
  /** What tells an item apart when it is tried again. */
  id: (item: Item) => unknown;
  send: (item: Item) => Observable<unknown>;
  /** Told once, when every item has answered. */
  completed: (success: boolean) => void;
  /** Told after the progress bar was seen at its end; only for the run that is still shown. */
  settled?: (success: boolean) => void;
}

const lingering = 250;

/**
 * One request for each item, all at once, with progress and the failures' answers: the engine behind every modal that
 * does something to many objects. Counters belong to one run: a run that was cancelled goes on counting for itself and
 * never touches the next one. After a partial failure only what has not succeeded is sent again.
 */
export class ItemRun<Item> {
  private readonly inProgress = signal(false);
  private readonly progress = signal(0);
  private readonly failures = signal<readonly unknown[]>([]);
  readonly running = this.inProgress.asReadonly();
  readonly percentage = this.progress.asReadonly();
  /** The bodies of the failed answers; an answer without a body has none. */
  readonly errors = this.failures.asReadonly();
  private readonly succeeded = new Set<unknown>();
  private shown = 0;
  private timer: ReturnType<typeof setTimeout> | undefined;

  constructor() {
    inject(DestroyRef).onDestroy(() => clearTimeout(this.timer));
  }

  start({ items, id, send, completed, settled }: RunRequest<Item>): void {
    const open = items.filter((item) => !this.succeeded.has(id(item)));
    if (open.length === 0 || this.inProgress()) return;
    const run = ++this.shown;
    const isShown = (): boolean => run === this.shown;
    this.inProgress.set(true);
    this.progress.set(0);
    this.failures.set([]);
    let answered = 0;
    let failed = 0;
    const count = (): void => {
      answered++;
      if (isShown()) this.progress.set(Math.round((answered / open.length) * 100));
      if (answered < open.length) return;
      completed(failed === 0);
      if (!isShown()) return;
      this.timer = setTimeout(() => {
        if (!isShown()) return;
        this.inProgress.set(false);
        this.progress.set(0);
        settled?.(failed === 0);
      }, lingering);
    };
    for (const item of open) {
      let done = false;
      const once = (): void => {
        if (!done) count();
        done = true;
      };
      toldInPlace(send(item)).subscribe({
        next: () => {
          if (isShown()) this.succeeded.add(id(item));
          once();
        },
        error: (failure: unknown) => {
          failed++;
          const body: unknown = failure instanceof HttpErrorResponse ? failure.error : undefined;
          if (body && isShown()) this.failures.update((errors) => [...errors, body]);
          once();
        },
        // Ended without an answer: the sign-in is over, or the item has no valid id
        complete: () => {
          if (!done) failed++;
          once();
        },
      });
    }
  }

  /** Forgets what is shown and what has succeeded. Requests on their way still tell `completed`. */
  reset(): void {
    this.shown++;
    clearTimeout(this.timer);
    this.succeeded.clear();
    this.inProgress.set(false);
    this.progress.set(0);
    this.failures.set([]);
  }
}
