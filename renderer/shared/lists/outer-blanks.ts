type Values = Readonly<Record<string, unknown>>;

/**
 * What is asked for: a name that was copied with a double click has a blank at its end, and no row has that. Nor is one meant at
 * the end of a regular expression, where nobody sees it: `\s` says so.
 */
export function withoutOuterBlanks<Filter extends Values>(filter: Filter): Filter {
  const changed = Object.entries(filter).flatMap(([key, value]) => {
    const asked = Array.isArray(value) ? tagsOf(value) : textOf(value);
    return asked === value ? [] : [[key, asked]];
  });
  return changed.length === 0 ? filter : { ...filter, ...(Object.fromEntries(changed) as Values) };
}

const textOf = (value: unknown): unknown => (typeof value === 'string' ? value.trim() : value);

function tagsOf(values: readonly unknown[]): readonly unknown[] {
  const tags = values.map(textOf);
  return tags.every((tag, place) => tag === values[place]) ? values : tags.filter((tag) => tag !== '');
}
