import { computed, DestroyRef, inject, Signal, signal } from '@angular/core';
import { Observable } from 'rxjs';
import { NewestRequest } from '../requests';
import { PageTimer } from '../time';

export interface LoadedOptions<Value> {
  /** Asks the server. A failure is shown in the value's place; a timer's question shows no loader either. */
  load: () => Observable<Value>;
  /** Runs with each answer that was taken. */
  taken?: (value: Value) => void;
  /** After a failure asks again each time after so many milliseconds, for places where nobody presses "Try again". */
  retryEvery?: number;
  destroyRef?: DestroyRef;
}

/** What showing it needs, for blocks that take things of several kinds. */
export type ShownValue<Value> = Pick<Loaded<Value>, 'failed' | 'load' | 'staleSince' | 'value'> &
  Partial<Pick<Loaded<Value>, 'failure'>>;

const failedThings = new Set<{ poll(): void }>();

/** For the buttons "Refresh" and "Try again", after their own load: whatever else has failed on the page tries again, too. */
export const retryFailed = (): void => [...failedThings].forEach((thing) => thing.poll());

/**
 * One thing that a part of a page shows: its value, whether it is loading, has failed or is out of date. The newest
 * answer wins; after a failure the last value stays, and `staleSince` tells how old it is. `*vtxLoaded` shows it.
 */
export class Loaded<Value> {
  private readonly current = signal<Value | undefined>(undefined);
  private readonly reason = signal<unknown>(undefined);
  /** The time for a newer question has come, and the last one is still without an answer. */
  private readonly isOverdue = signal(false);
  private readonly takenAt = signal(0);
  private readonly destroyRef: DestroyRef;
  private readonly request: NewestRequest;
  private readonly timer: PageTimer;
  private isReplaced = false;
  /** The timer runs only until the next answer. */
  private isRetrying = false;
  readonly value = this.current.asReadonly();
  /** Why the last question failed. */
  readonly failure = this.reason.asReadonly();
  readonly failed = computed(() => this.failure() !== undefined);
  readonly loading: Signal<boolean>;

  constructor(private readonly options: LoadedOptions<Value>) {
    this.destroyRef = options.destroyRef ?? inject(DestroyRef);
    this.destroyRef.onDestroy(() => failedThings.delete(this));
    this.request = new NewestRequest(this.destroyRef);
    this.loading = this.request.loading;
    this.timer = new PageTimer({
      tick: () => this.poll(),
      busy: () => this.noteOverdue(),
      destroyRef: this.destroyRef,
    });
  }

  /** When the shown value was taken, while newer ones fail to come; otherwise undefined. */
  readonly staleSince = (): Date | undefined =>
    (this.failed() || this.isOverdue()) && this.current() !== undefined ? new Date(this.takenAt()) : undefined;

  /** For the user's wish: outdates all earlier questions. */
  load(): void {
    failedThings.delete(this);
    this.request.load(this.options.load(), this.handlers);
  }

  /** For the page's own wish. */
  poll(): void {
    this.noteOverdue();
    this.request.poll(this.options.load(), this.handlers);
  }

  /** Polls from now on, each time after so many milliseconds; 0 ends it. */
  pollEvery(milliseconds: number): void {
    this.isRetrying = false;
    this.timer.every(milliseconds);
  }

  /** Takes a value that came another way, such as the answer of a save. */
  set(value: Value): void {
    this.request.cancel();
    this.handlers.next(value);
  }

  /** From now on another thing is asked for: the value stays until the next answer, but no failure leaves it standing. */
  replace(): void {
    this.isReplaced = true;
  }

  /** Back to the beginning, for another object in the same place. */
  clear(): void {
    this.request.cancel();
    this.endRetries();
    failedThings.delete(this);
    this.current.set(undefined);
    this.reason.set(undefined);
    this.isOverdue.set(false);
  }

  /** A server that has died often doesn't even fail. */
  private noteOverdue(): boolean {
    if (this.request.busy) this.isOverdue.set(true);
    return this.request.busy;
  }

  private startRetries(): void {
    const { retryEvery = 0 } = this.options;
    if (retryEvery === 0 || this.timer.running) return;
    this.pollEvery(retryEvery);
    this.isRetrying = true;
  }

  private endRetries(): void {
    if (this.isRetrying) this.pollEvery(0);
  }

  private readonly handlers = {
    next: (value: Value): void => {
      this.endRetries();
      this.options.taken?.(value);
      this.current.set(value);
      this.takenAt.set(Date.now());
      this.isReplaced = false;
      failedThings.delete(this);
      this.reason.set(undefined);
      this.isOverdue.set(false);
    },
    error: (failure: unknown): void => {
      failedThings.add(this);
      if (this.isReplaced) this.current.set(undefined);
      this.reason.set(failure);
      this.startRetries();
    },
  };
}
