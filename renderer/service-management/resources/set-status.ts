import { HttpErrorResponse } from '@angular/common/http';
import { messagesAt } from '../../shared/forms';
import { refusalText } from '../../shared/mass-actions';
import { FieldErrors, refusalOf } from '../../shared/requests';
import { marker } from '../../shared/translation/marker';

type Translate = (text: string) => string;

/** Only a good status needs no words. */
export function missingEntries(status: number | null, comment: string, translate: Translate): FieldErrors | null {
  const empty = { _empty: translate(marker('This field cannot be left empty')) };
  if (status === null) return { status: empty };
  return status > 1 && !comment ? { comment: empty } : null;
}

const errorsIn = (failure: unknown): FieldErrors =>
  failure instanceof HttpErrorResponse ? refusalOf(failure).data : {};

/** What the server says against the comment, which all resources share: it stands at its field. */
export function refusedFields(failures: readonly unknown[]): FieldErrors | null {
  const comment = failures.map((failure) => errorsIn(failure)['comment']).findLast((errors) => errors !== undefined);
  return comment === undefined ? null : { comment };
}

/** Why one resource keeps its status. A comment that was refused is told at its field. */
export function refusedResource(failure: unknown, translate: Translate): string[] {
  const errors = errorsIn(failure);
  const messages = Object.keys(errors).flatMap((field) => (field === 'comment' ? [] : messagesAt(errors, field)));
  if (messages.length > 0 || errors['comment'] !== undefined) return messages;
  const reason = refusalText(failure);
  return ['said' in reason ? reason.said : translate(reason.ours)];
}
