import { HttpParams } from '@angular/common/http';

export type QueryValue = string | number | boolean | null | undefined | readonly (string | number | boolean)[];
export type QueryParameters = Readonly<Record<string, QueryValue>>;

/**
 * The server's query form: a list repeats its key, an empty list gives no key, an empty text gives an empty value,
 * and a value that is null or missing gives no key.
 */
export function toHttpParams(parameters: QueryParameters): HttpParams {
  let query = new HttpParams();
  for (const [key, value] of Object.entries(parameters)) {
    if (value === null || value === undefined) continue;
    if (Array.isArray(value)) {
      for (const element of value as readonly (string | number | boolean)[]) query = query.append(key, element);
    } else {
      query = query.set(key, value as string | number | boolean);
    }
  }
  return query;
}

/** Nearly every request carries this one; calls that go without it say so by leaving it out. */
export const angular = { angular: true } as const;
