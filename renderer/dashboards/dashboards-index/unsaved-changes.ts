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

  /** Ends when all that waits was sent once more, whether or not the server took it. */
  settle(): Promise<void> {
    this.running ??= this.send().finally(() => (this.running = undefined));
    return this.running;
  }

  /** The page shows the server's state again. */
  drop(): void {
    this.waiting.clear();
    this.end(false);
  }

  private async send(): Promise<void> {
    for (let next = this.first(); next; next = this.first()) {
      const [thing, write] = next;
      const { success } = await lastValueFrom(inBackground(write()));
      if (!success) return this.end(true);
      if (this.waiting.get(thing) === write) this.waiting.delete(thing);
    }
    this.end(false);
  }

  private first(): [string, Write] | undefined {
    return this.waiting.entries().next().value;
  }

  private end(failed: boolean): void {
    if (failed && !this.hasFailed()) this.noty.genericError();
    this.hasFailed.set(failed);
    this.retry.every(failed && !this.destroyRef.destroyed ? retryTime : 0);
  }
}
