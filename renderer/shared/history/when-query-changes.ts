import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute, ParamMap, Router } from '@angular/router';
import { filter, skip } from 'rxjs';
import { replacesAddress } from './replaces-address';

/**
 * Somebody follows a link to the page that is shown, with another query, or comes back from there: the page loads again. What a
 * page itself tidies in its address replaces the entry in the window's history, and is no reason.
 */
export function whenQueryChanges(load: (address: ParamMap) => void): void {
  const router = inject(Router);
  inject(ActivatedRoute)
    .queryParamMap.pipe(
      skip(1),
      filter(() => !replacesAddress(router.currentNavigation())),
      takeUntilDestroyed(),
    )
    .subscribe(load);
}
