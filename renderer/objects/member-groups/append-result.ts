import { HttpErrorResponse } from '@angular/common/http';
import { catchError, map, Observable, of } from 'rxjs';
import { toldInPlace, WriteResult } from '../../shared/requests';

/** The server refuses an append with one message; the form shows it at the choice of the group. */
export const appendResult = <Data>(answer: Observable<Data>, field: string): Observable<WriteResult<Data>> =>
  toldInPlace(answer).pipe(
    map((data): WriteResult<Data> => ({ success: true, data })),
    catchError((failure: unknown) => {
      const body = failure instanceof HttpErrorResponse ? (failure.error as { message?: unknown } | null) : null;
      return of<WriteResult<Data>>({ success: false, data: { [field]: { err: String(body?.message ?? '') } } });
    }),
  );
