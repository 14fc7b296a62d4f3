import { DestroyRef, inject, signal } from '@angular/core';

/** Until somebody who types rests: each letter would be a question to the server. */
export class Pause {
  private readonly lasting = signal(false);
  readonly lasts = this.lasting.asReadonly();
  private timer: ReturnType<typeof setTimeout> | undefined;

  constructor() {
    inject(DestroyRef).onDestroy(() => this.end());
  }

  /** Without a time it is over at once. */
  begin(time: number, then: () => void): void {
    this.end();
    if (time === 0) return then();
    this.lasting.set(true);
    this.timer = setTimeout(() => {
      this.end();
      then();
    }, time);
  }

  end(): void {
    clearTimeout(this.timer);
    this.lasting.set(false);
  }
}
