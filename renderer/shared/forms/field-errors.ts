import type { FieldErrors } from '../requests';

const isRecord = (value: unknown): value is FieldErrors => typeof value === 'object' && value !== null;

function entryAt(errors: FieldErrors | null | undefined, path: string): FieldErrors | string | undefined {
  if (!errors || !path) return undefined;
  let place: FieldErrors | string | undefined = errors;
  for (const key of path.split('.')) {
    place = isRecord(place) && Object.hasOwn(place, key) ? place[key] : undefined;
  }
  return place;
}

/** True when the server refused the field that the path names ("name", "container.parent_id", "customvariables.3.name"). */
export function hasErrorAt(errors: FieldErrors | null | undefined, path: string): boolean {
  const entry = entryAt(errors, path);
  return isRecord(entry) ? Object.keys(entry).length > 0 : Boolean(entry);
}

/** The messages of one field, in the server's order and words. */
export function messagesAt(errors: FieldErrors | null | undefined, path: string): string[] {
  const entry = entryAt(errors, path);
  const messages = isRecord(entry) ? Object.values(entry) : [entry];
  return messages.filter((message): message is string => typeof message === 'string' && message !== '');
}

/** The record after the row `index` of the list at `path` is gone: the errors of later rows move up with their rows. */
export function errorsWithoutRow(errors: FieldErrors | null, path: string, index: number): FieldErrors | null {
  if (!errors) return null;
  const [key, ...rest] = path.split('.') as [string, ...string[]];
  const entry = errors[key];
  if (!isRecord(entry)) return errors;
  return {
    ...errors,
    [key]: rest.length > 0 ? errorsWithoutRow(entry, rest.join('.'), index)! : movedUp(entry, index),
  };
}

function movedUp(rows: FieldErrors, removed: number): FieldErrors {
  const kept = Object.entries(rows).flatMap(([key, value]) => {
    const row = Number(key);
    // Beside the rows stand rules of the list as a whole
    if (!Number.isInteger(row) || row < removed) return [[key, value]];
    return row === removed ? [] : [[String(row - 1), value]];
  });
  return Object.fromEntries(kept) as FieldErrors;
}
