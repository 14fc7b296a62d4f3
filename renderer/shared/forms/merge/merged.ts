type Values = Readonly<Record<string, unknown>>;

const isRecord = (value: unknown): value is Values =>
  typeof value === 'object' && value !== null && Object.getPrototypeOf(value) === Object.prototype;

const entriesOf = (value: Values | ReadonlyMap<unknown, unknown>): ReadonlyMap<unknown, unknown> =>
  value instanceof Map ? value : new Map(Object.entries(value));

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

/** What tells the rows of a list apart, wherever they have moved to. */
const rowNames = ['id', 'commandargument_id', 'uuid', 'key', 'name'];

type KeyOf = (row: unknown) => unknown;

/** Ids and texts stand for themselves; of rows each must have a name of its own. Undefined: then a list is one value. */
function keyIn(lists: readonly (readonly unknown[])[]): KeyOf | undefined {
  const isKey = (keyOf: KeyOf): boolean =>
    lists.every((list) => {
      const keys = list.map(keyOf);
      return (
        keys.every((key) => typeof key === 'number' || typeof key === 'string') && new Set(keys).size === keys.length
      );
    });
  const itself: KeyOf = (value) => value;
  const named = rowNames.map(
    (name): KeyOf =>
      (row) =>
        isRecord(row) ? row[name] : undefined,
  );
  return [itself, ...named].find(isKey);
}

/** In the user's order; what others have added stands behind it. */
function mergedLists(stored: readonly unknown[], own: readonly unknown[], others: readonly unknown[]): unknown[] {
  const keyOf = keyIn([stored, others]);
  if (!keyOf) return [...own];
  const rowsOf = (rows: readonly unknown[]) => new Map(rows.map((row) => [keyOf(row), row]));
  const before = rowsOf(stored);
  const mine = rowsOf(own);
  const theirs = rowsOf(others);
  const kept = own.flatMap((row) => {
    const key = keyOf(row);
    if (!before.has(key)) return [row];
    if (theirs.has(key)) return [merged(before.get(key), row, theirs.get(key))];
    return isEqual(before.get(key), row) ? [] : [row];
  });
  return [...kept, ...others.filter((row) => !before.has(keyOf(row)) && !mine.has(keyOf(row)))];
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

/** Members that only make sense with each other, such as a command and its arguments. */
export type Inseparable<Model> = readonly (readonly (keyof Model)[])[];

/** A whole record. Of members that belong together all are the user's as soon as one of them is. */
export function mergedRecord<Model extends object>(
  stored: Model,
  own: Model,
  others: Model,
  inseparable: Inseparable<Model> = [],
): Model {
  const kept = inseparable
    .filter((names) => names.some((name) => !isEqual(stored[name], own[name])))
    .flatMap((names) => names.map((name) => [name, own[name]] as const));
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
