import { DestroyRef, inject, signal } from '@angular/core';
import { lastValueFrom, Observable } from 'rxjs';
import { inBackground, WriteResult } from '../../shared/requests';
import { PageTimer } from '../../shared/time';
import { NotyService } from '../../shared/toasts';

type Write = () => Observable<WriteResult<unknown>>;

const retryTime = 5000;

/**
 * Keeps what the user did by hand until the server has taken it. Nobody presses "Save" after a drag, so nobody could press
 * it again: what is refused is told once and sent again. Of each thing only the newest state is sent, one after the other.
 */
export class UnsavedChanges {
  private readonly waiting = new Map<string, Write>();
  private running: Promise<void> | undefined;
  private readonly hasFailed = signal(false);
  readonly failed = this.hasFailed.asReadonly();
  private readonly noty = inject(NotyService);
  private readonly retry = new PageTimer({ tick: () => void this.settle() });

  private readonly destroyRef = inject(DestroyRef);

  constructor() {
    // Whoever leaves right after a refused change gets one more try
    this.destroyRef.onDestroy(() => void this.settle());
  }

  put(thing: string, write: Write): void {
    this.waiting.delete(thing);
    this.waiting.set(thing, write);
    void this.settle();
  }

  /** Ends when all that waits was sent once more, whether or not the server took it; at once if nothing concerned waits. */
  settle(isConcerned: (thing: string) => boolean = () => true): Promise<void> {
    if (![...this.waiting.keys()].some(isConcerned)) return Promise.resolve();
    this.running ??= this.send().finally(() => (this.running = undefined));
    return this.running;
  }

  /** The page shows the server's state of these things again, or they are gone. */
  drop(isStale: (thing: string) => boolean): void {
    for (const thing of [...this.waiting.keys()]) if (isStale(thing)) this.waiting.delete(thing);
    if (this.waiting.size === 0) this.end(false);
  }

  private async send(): Promise<void> {
    // What is refused must not hold up the rest
    const refused = new Set<Write>();
    const next = () => [...this.waiting].find(([, write]) => !refused.has(write));
    for (let change = next(); change; change = next()) {
      const [thing, write] = change;
      const { success } = await lastValueFrom(inBackground(write()));
      if (!success) refused.add(write);
      else if (this.waiting.get(thing) === write) this.waiting.delete(thing);
    }
    this.end(this.waiting.size > 0);
  }

  private end(failed: boolean): void {
    if (failed && !this.hasFailed()) this.noty.genericError();
    this.hasFailed.set(failed);
    this.retry.every(failed && !this.destroyRef.destroyed ? retryTime : 0);
  }
}
