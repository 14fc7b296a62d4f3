import { Injectable, signal } from '@angular/core';
import { Subject } from 'rxjs';

/** What the header's numbers tell pages that show states: whether these are still of now. */
@Injectable({ providedIn: 'root' })
export class StateNews {
  private numbers = '';
  private readAt = 0;
  private readonly lastSame = signal(0);
  /** Whatever was taken before that moment shows other states than there are now. */
  readonly outdatedBefore = this.lastSame.asReadonly();
  private readonly wishes = new Subject<void>();
  /** For the header: somebody has loaded states, and both should tell the same. */
  readonly wished$ = this.wishes.asObservable();

  take(numbers: unknown): void {
    const text = JSON.stringify(numbers);
    if (this.numbers !== '' && text !== this.numbers) this.lastSame.set(this.readAt);
    this.numbers = text;
    this.readAt = Date.now();
  }

  /** Another user or server has other numbers. */
  forget(): void {
    this.numbers = '';
  }

  askAgain(): void {
    this.wishes.next();
  }
}
