import { HttpErrorResponse } from '@angular/common/http';

/** The user lacks the right: asking again by itself would only be refused again. */
export const isForbidden = (failure: unknown): boolean =>
  failure instanceof HttpErrorResponse && failure.status === 403;
