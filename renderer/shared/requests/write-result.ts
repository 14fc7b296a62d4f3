import type { HttpErrorResponse } from '@angular/common/http';

/** The server's refusal of a form: nested like the form's model, each field holding a map from rule to message. */
export interface FieldErrors {
  [key: string]: FieldErrors | string;
}

export type WriteResult<Data> =
  | { success: true; data: Data }
  /** The status is that of the refusal: 0 without an answer, 401 when the sign-in has ended. */
  | { success: false; data: FieldErrors; status?: number };

const isRecord = (value: unknown): value is FieldErrors =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

/** Always a record, also when the error answer had no readable body: callers read fields from it. */
export function errorRecordOf(response: HttpErrorResponse): FieldErrors {
  const body: unknown = response.error;
  return isRecord(body) && isRecord(body['error']) ? body['error'] : {};
}
