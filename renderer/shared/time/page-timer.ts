import { DestroyRef, inject } from '@angular/core';
import { whenPageReturns } from './page-returns';

/** How often pages and widgets ask that show states, where nobody has chosen another time. */
export const everyMinute = 60_000;

export interface PageTimerOptions {
  tick: () => void;
  /** While this is true a tick is left out: a slow server never gets a second question on top of the first. */
  busy?: (interval: number) => boolean;
  destroyRef?: DestroyRef;
}

/**
 * Repeats something for as long as its owner lives. It rests while the window is hidden, and makes up for a missed tick
 * at once when the window comes back or the computer wakes up.
 */
export class PageTimer {
  private readonly destroyRef: DestroyRef;
  private interval = 0;
  private due = 0;
  private handle: ReturnType<typeof setTimeout> | undefined;
  private readonly follow = (): void => this.plan();

  constructor(private readonly options: PageTimerOptions) {
    const destroyRef = (this.destroyRef = options.destroyRef ?? inject(DestroyRef));
    destroyRef.onDestroy(() => this.stop());
    // A computer that sleeps stops the clock of its timers
    whenPageReturns(this.follow, destroyRef);
  }

  get running(): boolean {
    return this.interval > 0;
  }

  /** Starts anew: the first tick comes one interval from now. An interval of 0 stops. */
  every(milliseconds: number): void {
    this.stop();
    if (!(milliseconds > 0) || this.destroyRef.destroyed) return;
    this.interval = milliseconds;
    this.due = Date.now() + milliseconds;
    document.addEventListener('visibilitychange', this.follow);
    this.plan();
  }

  stop(): void {
    this.interval = 0;
    clearTimeout(this.handle);
    document.removeEventListener('visibilitychange', this.follow);
  }

  private plan(): void {
    clearTimeout(this.handle);
    if (document.hidden || !this.running) return;
    // a clock that was set back must not silence the timer
    const rest = Math.min(Math.max(this.due - Date.now(), 0), this.interval);
    this.handle = setTimeout(() => {
      this.due = Date.now() + this.interval;
      // planned first, so that a failing tick can't end the timer, and a tick may stop it
      this.plan();
      if (!this.options.busy?.(this.interval)) this.options.tick();
    }, rest);
  }
}
