import { asLists } from '../../records';

/** A select's list: options, or groups of them under `items`. Works on both alike. */
export type Entry = object & { items?: readonly object[] };

type Fields = Record<string, unknown>;
const isGroup = (entry: Entry): entry is Entry & { items: readonly object[] } => Array.isArray(entry.items);
export const keyOf = (option: object, field: string): unknown => (option as Fields)[field];

/** The server's usual names, as the selects have them, too: options have key and value, those in groups value and label. */
export const valueFieldOf = (entries: readonly Entry[]): string =>
  entries.some((entry) => entry.items !== undefined) ? 'value' : 'key';

export const optionsIn = (entries: readonly Entry[]): object[] =>
  entries.flatMap((entry) => (isGroup(entry) ? entry.items : [entry]));

const mapOptions = (entries: readonly Entry[], change: (option: object) => object): Entry[] =>
  entries
    .map((entry) => asLists(entry, 'items'))
    .map((entry) => (isGroup(entry) ? { ...entry, items: entry.items.map(change) } : change(entry)));

export type KeyType = 'number' | 'string';

/**
 * The server writes the same id once as a number and once as a text. A key that stands for a chosen value takes that
 * value's form; every other one the given type, or that of the chosen values.
 */
export function withKeysOfModel(
  entries: readonly Entry[],
  field: string,
  chosen: readonly unknown[],
  keyType: KeyType | undefined,
): Entry[] {
  const forms = new Map(chosen.map((value) => [String(value), value]));
  const type = keyType ?? (chosen.length > 0 ? typeof chosen[0] : undefined);
  return mapOptions(entries, (option) => {
    const key = keyOf(option, field);
    let form = forms.get(String(key));
    if (form === undefined) {
      form = key;
      if (type === 'string' && typeof key === 'number') form = String(key);
      if (type === 'number' && typeof key === 'string' && /^-?\d+$/.test(key)) form = Number(key);
    }
    return form === key ? option : { ...option, [field]: form };
  });
}

/** The answer to a search, with the entries that are chosen but not found: they stay behind the others. */
export function withChosen(
  answer: readonly Entry[],
  former: readonly Entry[],
  field: string,
  chosen: readonly unknown[],
): Entry[] {
  const wanted = new Set(chosen);
  const found = new Set(optionsIn(answer).map((option) => keyOf(option, field)));
  const isMissing = (option: object): boolean => wanted.has(keyOf(option, field)) && !found.has(keyOf(option, field));
  const entries = [...answer];
  for (const entry of former) {
    if (!isGroup(entry)) {
      if (isMissing(entry)) entries.push(entry);
      continue;
    }
    const items = entry.items.filter(isMissing);
    if (items.length === 0) continue;
    const place = entries.findIndex((group) => keyOf(group, 'label') === keyOf(entry, 'label'));
    const group = entries[place];
    if (group && isGroup(group)) entries[place] = { ...group, items: [...group.items, ...items] };
    else entries.push({ ...entry, items });
  }
  return entries;
}

/** Options with those that an object has besides: of these only the id is known. */
export function withOwn(options: readonly Entry[], own: readonly Key[]): readonly Entry[] {
  const offered = new Set(options.map((option) => String(keyOf(option, 'key'))));
  const missing = own.filter((key) => !offered.has(String(key)));
  return missing.length === 0 ? options : [...options, ...missing.map((key) => ({ key, value: String(key) }))];
}

export type Key = string | number;
/** The value of a select, for one and for several. */
export type Chosen = Key | readonly Key[] | null | undefined;

export function keysOf(chosen: Chosen): Key[] {
  const list = Array.isArray(chosen) ? (chosen as readonly Key[]) : [chosen as Key | null | undefined];
  return list.filter((key): key is Key => key !== undefined && key !== null && key !== 0 && key !== '');
}
