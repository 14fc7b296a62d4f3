type Values = Readonly<Record<string, unknown>>;

export const isRecord = (value: unknown): value is Values =>
  typeof value === 'object' && value !== null && Object.getPrototypeOf(value) === Object.prototype;

const entriesOf = (value: Values | ReadonlyMap<unknown, unknown>): ReadonlyMap<unknown, unknown> =>
  value instanceof Map ? value : new Map(Object.entries(value));

/** An answer that lacks a member says nothing of it: what was known of it still counts. */
export const withKnown = <Model extends object>(answer: Model, known?: Model): Model => ({
  ...known,
  ...(Object.fromEntries(Object.entries(answer).filter(([, value]) => value !== undefined)) as Model),
});

/** Whether two values say the same, whatever the order of their members; one that is undefined counts as missing. */
export function isEqual(one: unknown, other: unknown): boolean {
  if (Object.is(one, other)) return true;
  if (Array.isArray(one) && Array.isArray(other))
    return one.length === other.length && one.every((value, place) => isEqual(value, other[place]));
  const areAlike = (isRecord(one) && isRecord(other)) || (one instanceof Map && other instanceof Map);
  if (!areAlike) return one instanceof Date && other instanceof Date && one.getTime() === other.getTime();
  const entries = entriesOf(one as Values);
  const others = entriesOf(other as Values);
  return [...new Set([...entries.keys(), ...others.keys()])].every((key) => isEqual(entries.get(key), others.get(key)));
}

/**
 * The next state of a record, in which all that says the same as before is what it was before. A row's fields belong to that
 * row: what is entered into one between a late answer and the next drawing would else go to nobody.
 */
export function keepingRows<Value>(former: Value, next: Value): Value {
  if (isEqual(former, next)) return former;
  if (Array.isArray(former) && Array.isArray(next))
    return next.map((value: unknown, place) => keepingRows<unknown>(former[place], value)) as Value;
  if (!isRecord(former) || !isRecord(next)) return next;
  return Object.fromEntries(
    Object.entries(next).map(([key, value]) => [key, keepingRows(former[key], value)]),
  ) as Value;
}

/** What tells the rows of a list apart, wherever they have moved to. An argument's row can get a new id with each save. */
const rowNames = ['commandargument_id', 'id', 'uuid', 'key', 'name'];

type KeyOf = (row: unknown) => string | undefined;

/** The same id can be a number here and a text there. */
const asKey = (value: unknown): string | undefined =>
  typeof value === 'number' || typeof value === 'string' ? String(value) : undefined;

/** Ids and texts stand for themselves; of stored rows each must have a name of its own. Undefined: then a list is one value. */
function keyIn(stored: readonly unknown[], own: readonly unknown[], others: readonly unknown[]): KeyOf | undefined {
  const isKey = (keyOf: KeyOf): boolean => {
    const keysOf = (rows: readonly unknown[]) => rows.map(keyOf).filter((key) => key !== undefined);
    const isUnique = (keys: readonly string[]): boolean => new Set(keys).size === keys.length;
    const before = keysOf(stored);
    const theirs = keysOf(others);
    const isKnown = before.length + theirs.length + keysOf(own).length > 0;
    return isKnown && before.length === stored.length && isUnique(before) && isUnique(theirs);
  };
  const named = rowNames.map(
    (name): KeyOf =>
      (row) =>
        isRecord(row) ? asKey(row[name]) : undefined,
  );
  return [asKey, ...named].find(isKey);
}

const isPartOf = (row: Values, other: Values): boolean =>
  Object.entries(row).every(([name, value]) => value == null || isEqual(value, other[name]));

const knownOf = (row: Values): Values => Object.fromEntries(Object.entries(row).filter(([, value]) => value != null));

/** Where no two rows share a name, it is what they are meant by: an argument "$ARG3$" can't be there twice. */
function nameIn(...lists: readonly (readonly unknown[])[]): KeyOf {
  const nameOf: KeyOf = (row) => (isRecord(row) && row['name'] !== '' ? asKey(row['name']) : undefined);
  const namesOf = (rows: readonly unknown[]) => rows.map(nameOf).filter((name) => name !== undefined);
  const areUnique = lists.map(namesOf).every((names) => new Set(names).size === names.length);
  return areUnique ? nameOf : () => undefined;
}

/**
 * A row that the user has added has no id. Stored by then all the same, since the answer to a save was lost or others have
 * added the same, it must not be stored twice. Gives the user's rows, and what else is new.
 */
function pairNewRows(
  own: readonly unknown[],
  added: readonly unknown[],
  isNew: (row: unknown) => boolean,
  keyOf: KeyOf,
  nameOf: KeyOf,
) {
  const others = [...added];
  const rows = own.map((row) => {
    if (!isRecord(row) || !isNew(row)) return row;
    const isSame = (other: unknown): boolean => isRecord(other) && (isPartOf(row, other) || isPartOf(other, row));
    const hasName = (other: unknown): boolean => nameOf(row) !== undefined && nameOf(row) === nameOf(other);
    const place = others.findIndex((other) => isSame(other) || hasName(other));
    const [other] = place < 0 ? [] : others.splice(place, 1);
    if (other === undefined || keyOf(row) !== undefined) return row;
    return isSame(other) ? other : { ...(other as Values), ...knownOf(row) };
  });
  return [rows, others] as const;
}

/** In the user's order, or that of others where only they have moved rows; what they have added stands behind it. */
function mergedLists(stored: readonly unknown[], entered: readonly unknown[], others: readonly unknown[]): unknown[] {
  const keyOf = keyIn(stored, entered, others);
  if (!keyOf) return [...entered];
  const rowsOf = (rows: readonly unknown[]) => new Map(rows.map((row) => [keyOf(row), row]));
  const before = rowsOf(stored);
  const theirs = rowsOf(others);
  const isNew = (row: unknown): boolean => !before.has(keyOf(row));
  const [own, added] = pairNewRows(entered, others.filter(isNew), isNew, keyOf, nameIn(entered, others));
  const mine = rowsOf(own);
  const kept = own.flatMap((row) => {
    const key = keyOf(row);
    if (isNew(row)) return [row];
    if (theirs.has(key)) return [merged(before.get(key), row, theirs.get(key))];
    return isEqual(before.get(key), row) ? [] : [row];
  });
  const orderOf = (rows: readonly unknown[], known: ReadonlyMap<unknown, unknown>) =>
    rows.map(keyOf).filter((key) => known.has(key));
  const hasMoved = !isEqual(orderOf(own, before), orderOf(stored, mine));
  const ordered = hasMoved ? [] : others.map(keyOf).filter((key) => before.has(key) && mine.has(key));
  const rows = rowsOf(kept);
  const isPlaced = new Set(ordered);
  const placed = kept.map((row) => (isPlaced.has(keyOf(row)) ? rows.get(ordered.shift()) : row));
  return [...placed, ...added.filter((row) => keyOf(row) === undefined || !mine.has(keyOf(row)))];
}

/**
 * A value that a user has changed while others have changed it, too: what was stored when the user began, what the user
 * has made of it, and what is stored now. Each one's changes stay; where both changed the same, the user's count.
 */
export function merged(stored: unknown, own: unknown, others: unknown): unknown {
  if (isEqual(stored, others)) return own;
  if (isEqual(stored, own)) return others;
  if (Array.isArray(stored) && Array.isArray(own) && Array.isArray(others)) return mergedLists(stored, own, others);
  const all = [stored, own, others];
  if (!all.every(isRecord) && !all.every((value) => value instanceof Map)) return own;
  const [before, mine, theirs] = all.map((value) => entriesOf(value as Values)) as [
    ReadonlyMap<unknown, unknown>,
    ReadonlyMap<unknown, unknown>,
    ReadonlyMap<unknown, unknown>,
  ];
  const entries = [...new Set([...theirs.keys(), ...mine.keys()])].flatMap((key): [unknown, unknown][] => {
    const value = merged(before.get(key), mine.get(key), theirs.get(key));
    return value === undefined ? [] : [[key, value]];
  });
  return own instanceof Map ? new Map(entries) : Object.fromEntries(entries as [string, unknown][]);
}

type Groups<Model> = readonly (readonly (keyof Model)[])[];

/**
 * Members that only make sense with each other, such as a command and its arguments. A function knows them only from the
 * versions of a record that are to become one.
 */
export type Inseparable<Model> = Groups<Model> | ((...versions: readonly Model[]) => Groups<Model>);

/** The groups of which `own` has other values than `stored`. */
export function changedGroups<Model extends object>(
  stored: Model,
  own: Model,
  others: Model,
  inseparable: Inseparable<Model>,
): Groups<Model> {
  const groups = typeof inseparable === 'function' ? inseparable(stored, own, others) : inseparable;
  return groups.filter((names) => names.some((name) => !isEqual(stored[name], own[name])));
}

/** A whole record. Of members that belong together all are the user's as soon as one of them is. */
export function mergedRecord<Model extends object>(
  stored: Model,
  own: Model,
  others: Model,
  inseparable: Inseparable<Model> = [],
): Model {
  const kept = changedGroups(stored, own, others, inseparable).flatMap((names) =>
    names.map((name) => [name, own[name]] as const),
  );
  return { ...(merged(stored, own, others) as Model), ...Object.fromEntries(kept) };
}

/** What is added to a list by two people has no order that anybody has chosen. */
function inOneOrder(value: unknown): unknown {
  if (isRecord(value)) return Object.fromEntries(Object.entries(value).map(([key, inner]) => [key, inOneOrder(inner)]));
  if (!Array.isArray(value)) return value;
  return value.map((entry) => JSON.stringify(inOneOrder(entry))).sort();
}

/** Both have changed the same: then it matters whose changes count. */
export function isContested<Model extends object>(
  stored: Model,
  own: Model,
  others: Model,
  inseparable?: Inseparable<Model>,
): boolean {
  const mine = inOneOrder(mergedRecord(stored, own, others, inseparable));
  return !isEqual(mine, inOneOrder(mergedRecord(stored, others, own, inseparable)));
}
