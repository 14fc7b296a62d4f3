const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value) && !(value instanceof Map);

const isSame = (one: unknown, other: unknown): boolean => JSON.stringify(one) === JSON.stringify(other);

/** Undefined stands for an entry that is gone. */
function changedEntries(before: ReadonlyMap<unknown, unknown>, after: ReadonlyMap<unknown, unknown>) {
  const keys = new Set([...before.keys(), ...after.keys()]);
  return new Map(
    [...keys].filter((key) => !isSame(before.get(key), after.get(key))).map((key) => [key, after.get(key)]),
  );
}

function withEntries(current: unknown, changes: ReadonlyMap<unknown, unknown>): ReadonlyMap<unknown, unknown> {
  const entries = new Map(current instanceof Map ? current : []);
  for (const [key, value] of changes) {
    if (value === undefined) entries.delete(key);
    else entries.set(key, value);
  }
  return entries;
}

/**
 * What a user has changed in a record, as a record of the changed members alone; undefined when nothing. Lists count as
 * one, maps entry by entry.
 */
export function changesOf(before: object, after: object): object | undefined {
  const former = before as Record<string, unknown>;
  const changes = Object.entries(after).flatMap(([key, value]): [string, unknown][] => {
    const old = former[key];
    if (isRecord(value) && isRecord(old)) {
      const inner = changesOf(old, value);
      return inner ? [[key, inner]] : [];
    }
    if (value instanceof Map && old instanceof Map) {
      const entries = changedEntries(old, value);
      return entries.size > 0 ? [[key, entries]] : [];
    }
    return isSame(value, old) ? [] : [[key, value]];
  });
  return changes.length > 0 ? Object.fromEntries(changes) : undefined;
}

/** Puts changes into a record that may have been changed by others in the meantime: theirs stay elsewhere. */
export function withChanges<Model extends object>(record: Model, changes: object): Model {
  const current = record as Record<string, unknown>;
  const changed = Object.entries(changes).map(([key, value]) => {
    const old = current[key];
    if (value instanceof Map) return [key, withEntries(old, value)];
    return [key, isRecord(value) && isRecord(old) ? withChanges(old, value) : value];
  });
  return { ...record, ...Object.fromEntries(changed) };
}
