import { contestedGroups, goneOnFrom, Inseparable, isEqual, isRecord, mergedRecord } from '../merge/merged';

/** The names of a record's secrets. A function knows them only once the form is left. */
export type Secrets<Model> = readonly (keyof Model & string)[] | (() => readonly string[]);

/** What a user has entered, for another visit: the record as it was, and as the user has left it. Both lack the secrets. */
export interface Entries<Model extends object> {
  readonly stored: Model;
  /** The saves that no answer has confirmed. */
  readonly sent: readonly Model[];
  /** Nothing was entered after the last one, not even a secret. */
  readonly isSent: boolean;
  /** Secrets that were typed are empty here. */
  readonly own: Model;
  readonly secrets: readonly string[];
  readonly lacksSecrets: boolean;
  /** The form was left after a save without an answer. */
  readonly isUnsure?: boolean;
  /** What the screen knows beside the record. */
  readonly aside?: unknown;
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
  sent: readonly Model[] = [],
): Entries<Model> | undefined {
  const names = typeof secrets === 'function' ? secrets() : secrets;
  const without = (model: Model): Model => changeSecrets(model, names, () => undefined);
  if ([stored, ...sent].every((before) => isEqual(before, record))) return undefined;
  const isTyped = (value: unknown, before: unknown): boolean => !isEqual(value ?? '', before ?? '');
  // A stored password belongs to the stored user and address, not to those that were typed with another one
  const own = changeSecrets(record, names, (value, before) => (isTyped(value, before) ? '' : undefined), stored);
  // One that was taken out needn't be entered again
  const typed = changeSecrets(record, names, (value, before) => (value ? isTyped(value, before) : false), stored);
  const lacksSecrets = !isEqual(
    typed,
    changeSecrets(record, names, () => false),
  );
  const isSent = isEqual(sent.at(-1), record);
  return { stored: without(stored), sent: sent.map(without), isSent, own, secrets: names, lacksSecrets };
}

/** What is left of them where the save was done, though its answer was lost: the user goes on from there. */
export function leftEntries<Model extends object>(
  record: Model,
  entries: Entries<Model>,
  inseparable?: Inseparable<Model>,
): Entries<Model> | undefined {
  const { stored, sent, isSent, secrets } = entries;
  const now = changeSecrets(record, secrets, () => undefined);
  const before = goneOnFrom(stored, sent, now, inseparable);
  if (before === stored) return entries;
  return isSent && isEqual(before, sent.at(-1)) ? undefined : { ...entries, stored: before };
}

/** Where others have stored another address, too, the key that is stored is for theirs, and must not go to the user's. */
function contested<Model extends object>(
  record: Model,
  { stored, own, secrets }: Entries<Model>,
  inseparable: Inseparable<Model>,
): readonly (keyof Model)[] {
  const now = changeSecrets(record, secrets, () => undefined);
  return contestedGroups(stored, own, now, inseparable).flat();
}

/** The record as it is by now, with what the user had entered: what others have changed or added meanwhile stays. */
export function withEntries<Model extends object>(
  record: Model,
  entries: Entries<Model>,
  inseparable: Inseparable<Model> = [],
): Model {
  const { stored, own, secrets } = entries;
  const foreign = contested(record, entries, inseparable);
  const members = Object.entries(mergedRecord(stored, own, record, inseparable)).map(([name, value]) => {
    const isForeign = foreign.includes(name as keyof Model);
    // What stands together with the user's entries lacks the secrets that the user hasn't touched
    return changeSecrets({ [name]: value }, secrets, (typed, now) => typed ?? (isForeign ? '' : now), record);
  });
  return structuredClone(Object.assign({}, ...members) as Model);
}

/** The user has to enter secrets again: they were typed, or those that are stored are for something else by now. */
export const asksForSecrets = <Model extends object>(
  record: Model,
  entries: Entries<Model>,
  inseparable: Inseparable<Model> = [],
): boolean =>
  entries.lacksSecrets || (entries.secrets.length > 0 && contested(record, entries, inseparable).length > 0);

/** The record with an earlier visit's entries; undefined where all are stored by now: later changes must not go for them. */
export function resumedRecord<Model extends object>(
  stored: Model,
  kept: Entries<Model> | undefined,
  inseparable?: Inseparable<Model>,
): { record: Model; lacksSecrets: boolean } | undefined {
  const entries = kept && leftEntries(stored, kept, inseparable);
  if (!entries) return undefined;
  const record = withEntries(stored, entries, inseparable);
  const lacksSecrets = asksForSecrets(stored, entries, inseparable);
  return lacksSecrets || !isEqual(record, stored) ? { record, lacksSecrets } : undefined;
}
