import { HttpErrorResponse } from '@angular/common/http';
import { effect, inject, untracked } from '@angular/core';
import { NavigationBehaviorOptions, Router } from '@angular/router';
import { isUnasked } from '../requests';

/** The page that stands in place of what the server refused; other failures have none. */
export function errorPageOf(failure: unknown): string | undefined {
  const status = failure instanceof HttpErrorResponse ? failure.status : undefined;
  return status === 403 || status === 404 ? `/error/${status}` : undefined;
}

/** Opens the error page for a refusal, unless the user is on the way to another page: that one counts. */
export function openErrorPage(router: Router, failure: unknown, extras?: NavigationBehaviorOptions): void {
  const errorPage = errorPageOf(failure);
  if (errorPage && !untracked(router.currentNavigation)) void router.navigateByUrl(errorPage, extras);
}

/**
 * For the frame of a page, in its constructor: when the page's own content is refused, the error page opens. What only the
 * clock has asked for leads nobody away from what he reads.
 */
export function leaveOnRefusal(failure: () => unknown): void {
  const router = inject(Router);
  effect(() => {
    const reason = failure();
    // In its place: "Back" would open what is refused once more, and end here again
    if (!isUnasked(reason)) openErrorPage(router, reason, { replaceUrl: true });
  });
}
