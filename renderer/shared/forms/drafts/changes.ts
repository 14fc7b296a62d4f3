const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

const isSame = (one: unknown, other: unknown): boolean => JSON.stringify(one) === JSON.stringify(other);

/** What a user has changed in a record, as a record of the changed members alone; undefined when nothing. Lists count as one. */
export function changesOf(before: object, after: object): object | undefined {
  const former = before as Record<string, unknown>;
  const changes = Object.entries(after).flatMap(([key, value]): [string, unknown][] => {
    const old = former[key];
    if (isRecord(value) && isRecord(old)) {
      const inner = changesOf(old, value);
      return inner ? [[key, inner]] : [];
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
    return [key, isRecord(value) && isRecord(old) ? withChanges(old, value) : value];
  });
  return { ...record, ...Object.fromEntries(changed) };
}
