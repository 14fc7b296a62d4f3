import { DestroyRef, inject, signal } from '@angular/core';
import { Observable, Subscription, timeout } from 'rxjs';
import { inBackground, toldInPlace } from './request-context';

/** After that nothing will come any more: a server that dies before it has answered can leave a request open for ever. */
const longestWait = 600_000;

export interface RequestHandlers<Answer> {
  /** What throws here counts as a failed load: the answer was not what the screen can show. */
  next: (answer: Answer) => void;
  error?: (failure: unknown) => void;
}

/**
 * Loads one thing again and again, and only ever shows the newest answer. A load that the user causes outdates all
 * earlier ones. A timer's answer counts when it is newer than the last one taken: cancelling on each tick would never
 * show anything on a slow server.
 */
export class NewestRequest {
  private readonly isLoading = signal(false);
  /** True while a load that the user caused is running; ends on every end, also when no answer came. */
  readonly loading = this.isLoading.asReadonly();
  private loads = 0;
  private sequence = 0;
  private newestTaken = 0;
  private running = new Set<Subscription>();

  constructor(destroyRef = inject(DestroyRef)) {
    destroyRef.onDestroy(() => this.cancel());
  }

  /** Told in place: show its failure. The frame of a page also leads a refusal of the page's content to the error page. */
  load<Answer>(source: Observable<Answer>, handlers: RequestHandlers<Answer>): void {
    this.cancel();
    this.isLoading.set(true);
    const load = ++this.loads;
    this.start(toldInPlace(source), handlers, () => {
      if (load === this.loads) this.isLoading.set(false);
    });
  }

  /** In the background: nobody waits for it. */
  poll<Answer>(source: Observable<Answer>, handlers: RequestHandlers<Answer>): void {
    this.start(inBackground(source), handlers, () => undefined);
  }

  /** True while any answer is still to come. */
  get busy(): boolean {
    return this.running.size > 0;
  }

  /** Drops every answer that is still to come. */
  cancel(): void {
    for (const subscription of this.running) subscription.unsubscribe();
    this.running.clear();
    this.newestTaken = this.sequence;
    this.isLoading.set(false);
  }

  private start<Answer>(source: Observable<Answer>, handlers: RequestHandlers<Answer>, ended: () => void): void {
    const number = ++this.sequence;
    const subscription = new Subscription();
    this.running.add(subscription);
    const end = (): void => {
      this.running.delete(subscription);
      ended();
    };
    subscription.add(
      source.pipe(timeout({ first: longestWait })).subscribe({
        next: (answer) => {
          if (number <= this.newestTaken) return;
          this.newestTaken = number;
          try {
            // Services pick a member of the answer: this one had none
            if (answer === undefined) throw new Error('The answer lacks what was asked for');
            handlers.next(answer);
          } catch (failure) {
            console.error('The answer could not be taken', failure);
            handlers.error?.(failure);
          }
        },
        error: (failure: unknown) => {
          end();
          if (number > this.newestTaken) handlers.error?.(failure);
        },
        complete: end,
      }),
    );
  }
}
