import { Inseparable, isEqual, mergedRecord } from '../merge/merged';

/** What a user has entered, for another visit: the record as it was, and as the user has left it. Both lack the secrets. */
export interface Entries<Model extends object> {
  readonly stored: Model;
  /** Secrets that were typed are empty here. */
  readonly own: Model;
}

export function entriesSince<Model extends object>(
  stored: Model,
  record: Model,
  secrets: readonly (keyof Model)[] = [],
): Entries<Model> | undefined {
  const without = (model: Model): Model => ({
    ...model,
    ...Object.fromEntries(secrets.map((key) => [key, undefined])),
  });
  if (isEqual(without(stored), without(record))) return undefined;
  // A stored password belongs to the stored user and address, not to those that were typed with another one
  const typed = secrets.filter((key) => record[key] !== stored[key]);
  return {
    stored: without(stored),
    own: { ...without(record), ...Object.fromEntries(typed.map((key) => [key, ''])) },
  };
}

/** The record as it is by now, with what the user had entered: what others have changed or added meanwhile stays. */
export function withEntries<Model extends object>(
  record: Model,
  { stored, own }: Entries<Model>,
  inseparable: Inseparable<Model> = [],
  secrets: readonly (keyof Model)[] = [],
): Model {
  const kept = inseparable.map((names) => names.filter((name) => !secrets.includes(name)));
  return structuredClone(mergedRecord(stored, own, record, kept));
}
