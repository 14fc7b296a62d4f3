import { Inseparable, isEqual, isRecord, mergedRecord } from '../merge/merged';

/** The names of a record's secrets. A function knows them only once the form is left. */
export type Secrets<Model> = readonly (keyof Model & string)[] | (() => readonly string[]);

/** What a user has entered, for another visit: the record as it was, and as the user has left it. Both lack the secrets. */
export interface Entries<Model extends object> {
  readonly stored: Model;
  /** Secrets that were typed are empty here. */
  readonly own: Model;
  readonly secrets: readonly string[];
  readonly lacksSecrets: boolean;
}

/** Changes the members of these names, wherever they stand in a record. `other` is a record of the same kind. */
function changeSecrets<Part extends object>(
  part: Part,
  names: readonly string[],
  change: (value: unknown, other: unknown) => unknown,
  other?: unknown,
): Part {
  const others = isRecord(other) ? other : {};
  const changed = Object.entries(part).map(([name, value]: [string, unknown]) => {
    if (names.includes(name)) return [name, change(value, others[name])];
    return [name, isRecord(value) ? changeSecrets(value, names, change, others[name]) : value];
  });
  return Object.fromEntries(changed) as Part;
}

export function entriesSince<Model extends object>(
  stored: Model,
  record: Model,
  secrets: Secrets<Model> = [],
): Entries<Model> | undefined {
  const names = typeof secrets === 'function' ? secrets() : secrets;
  const without = (model: Model): Model => changeSecrets(model, names, () => undefined);
  if (isEqual(without(stored), without(record))) return undefined;
  // A stored password belongs to the stored user and address, not to those that were typed with another one
  const typed = (value: unknown, before: unknown): '' | undefined =>
    (value ?? '') === (before ?? '') ? undefined : '';
  const own = changeSecrets(record, names, typed, stored);
  return { stored: without(stored), own, secrets: names, lacksSecrets: !isEqual(own, without(record)) };
}

/** The record as it is by now, with what the user had entered: what others have changed or added meanwhile stays. */
export function withEntries<Model extends object>(
  record: Model,
  { stored, own, secrets }: Entries<Model>,
  inseparable: Inseparable<Model> = [],
): Model {
  const entered = mergedRecord(stored, own, record, inseparable);
  // What stands together with the user's entries lacks the secrets that the user hasn't touched
  return structuredClone(changeSecrets(entered, secrets, (typed, now) => typed ?? now, record));
}
