import type { FieldErrors } from '../../requests';

export interface Refusal {
  path: string;
  message: string;
}

/** Every message of the server's record with the field it is about. */
export function refusalsIn(errors: FieldErrors | null, parent = ''): Refusal[] {
  return Object.entries(errors ?? {}).flatMap(([key, entry]) => {
    if (typeof entry === 'string') return entry === '' ? [] : [{ path: parent || key, message: entry }];
    return refusalsIn(entry, parent ? `${parent}.${key}` : key);
  });
}

/** What the server refused and no field shows: the user has to learn of it, too. */
export function unplaced(errors: FieldErrors | null, shown: readonly string[]): Refusal[] {
  const left = [...shown];
  return refusalsIn(errors).filter(({ message }) => {
    const place = left.indexOf(message.trim());
    if (place >= 0) left.splice(place, 1);
    return place < 0;
  });
}
