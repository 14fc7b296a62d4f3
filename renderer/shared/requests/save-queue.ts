import { HttpErrorResponse } from '@angular/common/http';
import { inject } from '@angular/core';
import {
  catchError,
  concatMap,
  defaultIfEmpty,
  defer,
  EMPTY,
  groupBy,
  mergeMap,
  Observable,
  of,
  Subject,
  tap,
  timeout,
} from 'rxjs';
import { AuthService } from '../session/auth.service';
import { toldInPlace } from './request-context';
import { type Refusal, refusalOf, type WriteResult } from './write-result';

/** Others wait behind a save, and a dead connection never says so. */
const longestSave = 30_000;

const refusal = (status: number): Refusal => ({ success: false, status, data: {} });

/** Whatever becomes of a save, it ends and says so. */
export const answered = <Data>(save: Observable<WriteResult<Data>>): Observable<WriteResult<Data>> =>
  toldInPlace(save).pipe(
    timeout({ first: longestSave }),
    catchError((failure: unknown) => of(failure instanceof HttpErrorResponse ? refusalOf(failure) : refusal(0))),
    defaultIfEmpty<WriteResult<Data>, Refusal>(refusal(401)),
  );

/**
 * The saves of one thing follow each other: the server must not take a former value for the new one. What was done before the
 * page was left is still sent.
 */
export class SaveQueue {
  private readonly auth = inject(AuthService);
  private readonly turns = new Subject<{ key: string; turn: Observable<unknown> }>();

  constructor() {
    this.turns
      .pipe(
        groupBy(({ key }) => key),
        mergeMap((ofOne) => ofOne.pipe(concatMap(({ turn }) => turn))),
      )
      .subscribe();
  }

  /** Those of other things, by their `key`, don't wait for each other. */
  send<Data>(save: Observable<WriteResult<Data>>, key = ''): Observable<WriteResult<Data>> {
    return new Observable((subscriber) => {
      this.turns.next({ key, turn: answered(this.inOwnName(save)).pipe(tap(subscriber)) });
    });
  }

  /** A turn of more than one save, such as with the question before it. */
  keep(turn: Observable<unknown>, key = ''): void {
    this.turns.next({ key, turn: this.inOwnName(turn).pipe(catchError(() => EMPTY)) });
  }

  /** What still waits when somebody else signs in would go out in that user's name. */
  private inOwnName<Answer>(turn: Observable<Answer>): Observable<Answer> {
    const { identity } = this.auth;
    return defer(() => (this.auth.identity === identity ? turn : EMPTY));
  }
}
