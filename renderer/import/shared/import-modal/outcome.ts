import { HttpErrorResponse } from '@angular/common/http';
import { catchError, defaultIfEmpty, map, Observable, of } from 'rxjs';
import { isUnanswered } from '../../../shared/requests';
import { marker } from '../../../shared/translation/marker';

/** What a request brought, or why it failed; the reason can be empty. */
export type Outcome<Data> =
  | { success: true; data: Data }
  /** `unsure`: no answer came, so that the server may be at it all the same. */
  | { success: false; data: { message: string }; unsure?: boolean };

const asText = (value: unknown): string => (typeof value === 'string' ? value : '');

/** The server's reason, in each of the places where its import controllers write it. */
export function reasonIn(body: unknown): string {
  if (typeof body !== 'object' || body === null) return '';
  const { response, error, message } = body as Record<string, unknown>;
  const inner = error as { message?: unknown } | null | undefined;
  return reasonIn(response) || asText(error) || asText(inner?.message) || asText(message);
}

/** Why a request failed, in the server's words; nothing where no server has answered. */
export const reasonOf = (failure: unknown): string =>
  failure instanceof HttpErrorResponse && failure.status !== 0 ? reasonIn(failure.error) : '';

export const lostRun = marker('No answer came: it may have been done.');

/** Some refusals come as an answer that says so itself. */
function isRefusal(answer: unknown): boolean {
  if (typeof answer !== 'object' || answer === null) return false;
  const { success, response } = answer as Record<string, unknown>;
  return success === false || isRefusal(response);
}

/** Previews and starts never fail towards their modal: it has to say why there is nothing to see. */
export const outcomeOf = <Data>(
  request: Observable<Data>,
  reason: (failure: HttpErrorResponse) => string = reasonOf,
): Observable<Outcome<Data>> =>
  request.pipe(
    map((data): Outcome<Data> =>
      isRefusal(data) ? { success: false, data: { message: reasonIn(data) } } : { success: true, data },
    ),
    catchError((failure: unknown) =>
      of<Outcome<Data>>({
        success: false,
        data: { message: failure instanceof HttpErrorResponse ? reason(failure) : '' },
        unsure: isUnanswered(failure),
      }),
    ),
    // The sign-in has ended
    defaultIfEmpty<Outcome<Data>, Outcome<Data>>({ success: false, data: { message: '' } }),
  );
