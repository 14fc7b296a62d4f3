import { signal } from '@angular/core';
import { Observable } from 'rxjs';
import { NewestRequest, quietly } from '../requests';
import type { Area } from './pointing.directive';

/** What a details toast tells. Each answer opens the toast anew, and the newest question wins; a failure shows nothing. */
export class ToastDetails<Value> {
  private readonly request = new NewestRequest();
  private readonly current = signal<Value | undefined>(undefined);
  private readonly openings = signal(0);
  private readonly pointedAt = signal<Area | undefined>(undefined);
  readonly value = this.current.asReadonly();
  /** Counts the answers since the toast was closed; 0 while it is. */
  readonly opened = this.openings.asReadonly();
  /** What the toast must not cover. */
  readonly beside = this.pointedAt.asReadonly();

  /** What is shown stays until the answer is there. */
  ask(source: Observable<Value>, beside?: Area): void {
    this.request.cancel();
    this.request.poll(source, {
      next: (value) => {
        this.current.set(value);
        this.pointedAt.set(beside);
        this.openings.update((openings) => openings + 1);
      },
      error: quietly,
    });
  }

  /** Empties a toast that goes on showing: before a question about something else, or in place of one. */
  clear(): void {
    this.request.cancel();
    this.current.set(undefined);
  }

  close(): void {
    this.clear();
    this.openings.set(0);
  }
}
