import { Injectable, signal } from '@angular/core';

/** One beat for all flapping icons of the page. It runs only while there are any. */
@Injectable({ providedIn: 'root' })
export class BlinkClock {
  private readonly currentPhase = signal<0 | 1>(0);
  readonly phase = this.currentPhase.asReadonly();
  private followers = 0;
  private timer: ReturnType<typeof setInterval> | undefined;

  /** Answers how to stop following. */
  follow(): () => void {
    if (this.followers++ === 0) {
      this.currentPhase.set(0);
      this.timer = setInterval(() => this.currentPhase.update((phase) => (phase === 0 ? 1 : 0)), 750);
    }
    return () => {
      if (--this.followers === 0) clearInterval(this.timer);
    };
  }
}
