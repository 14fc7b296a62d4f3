import { changesOf } from './changes';

/** What a user has entered since a record was as given, for another visit. Secrets that were typed stay as empty ones. */
export function entriesSince<Model extends object>(
  stored: Model,
  record: Model,
  secrets: readonly (keyof Model)[] = [],
): object | undefined {
  const changes = changesOf(stored, { ...record, ...Object.fromEntries(secrets.map((key) => [key, stored[key]])) });
  if (!changes) return undefined;
  // A stored password belongs to the stored user and address, not to those that were typed with another one
  const typed = secrets.filter((key) => record[key] !== stored[key]);
  return { ...changes, ...Object.fromEntries(typed.map((key) => [key, ''])) };
}
