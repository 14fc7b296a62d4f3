import { HttpErrorResponse } from '@angular/common/http';
import { catchError, map, Observable, of, throwError } from 'rxjs';
import type { FieldErrors } from '../../shared/requests';

/** Why there is no report: what is wrong with single fields, and what is wrong with the report as a whole. */
export interface ReportRefusal {
  error?: FieldErrors;
  report_error?: unknown;
}

export type ReportResult<Report> = { success: true; data: Report } | { success: false; data: ReportRefusal };

/** The answer to a wish for a report. Unlike other writes, it hands on the whole body of a refusal. */
export const reportResult = <Report>(answer: Observable<Report>): Observable<ReportResult<Report>> =>
  answer.pipe(
    map((data): ReportResult<Report> => ({ success: true, data })),
    catchError((failure: unknown): Observable<ReportResult<Report>> => {
      if (!(failure instanceof HttpErrorResponse)) return throwError(() => failure);
      const body: unknown = failure.error;
      return of({ success: false, data: typeof body === 'object' && body !== null ? (body as ReportRefusal) : {} });
    }),
  );

/** What a report error says, whatever its form: a text, or a record with texts and the objects that are meant. */
export function reportErrorTexts(error: unknown): string[] {
  if (typeof error === 'string') return error.trim() === '' ? [] : [error];
  if (typeof error !== 'object' || error === null) return [];
  if ('name' in error && typeof error.name === 'string') return [error.name];
  return [...new Set(Object.values(error).flatMap(reportErrorTexts))];
}
