import { Injectable } from '@angular/core';
import { BehaviorSubject } from 'rxjs';

@Injectable({ providedIn: 'root' })
export class GlobalLoaderService {
  private readonly loading = new BehaviorSubject(false);
  private runningRequestsCounter = 0;
  readonly isLoading$ = this.loading.asObservable();

  showLoader(): void {
    if (this.runningRequestsCounter === 0) this.loading.next(true);
    this.runningRequestsCounter++;
  }

  hideLoader(): void {
    this.runningRequestsCounter--;
    if (this.runningRequestsCounter === 0) this.loading.next(false);
  }
}
