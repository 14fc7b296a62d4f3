import { HttpErrorResponse } from '@angular/common/http';
import { effect, inject } from '@angular/core';
import { Router } from '@angular/router';

/** The page that stands in place of what the server refused; other failures have none. */
export function errorPageOf(failure: unknown): string | undefined {
  const status = failure instanceof HttpErrorResponse ? failure.status : undefined;
  return status === 403 || status === 404 ? `/error/${status}` : undefined;
}

/** For the frame of a page, in its constructor: when the page's own content is refused, the error page opens. */
export function leaveOnRefusal(failure: () => unknown): void {
  const router = inject(Router);
  effect(() => {
    const errorPage = errorPageOf(failure());
    if (errorPage) void router.navigateByUrl(errorPage);
  });
}
