import { isRecord, plain, type Call } from './call';

export interface Criterion {
  key: string;
  values: string[];
  /** The same to look up, in small letters: lists of chosen objects can name thousands. */
  known: ReadonlySet<string>;
  isList: boolean;
  isPattern: boolean;
}

const asTexts = (value: unknown): string[] =>
  (Array.isArray(value) ? value : [value]).map((item) => String(item ?? ''));

/** Collects the filter of the query (`filter[Hosts.name]`, `filter[Hosts.id][]`) and of the body's `filter` record. */
export function readCriteria(call: Call): Map<string, Criterion> {
  const criteria = new Map<string, Criterion>();
  const patterns = new Set<string>();
  const add = (key: string, values: string[], isList: boolean): void => {
    if (key.endsWith('_regex')) {
      if (values[0] === 'true' || values[0] === '1') patterns.add(key.slice(0, -'_regex'.length));
      return;
    }
    const given = values.filter((value) => value !== '');
    const known = new Set(given.map((value) => value.toLowerCase()));
    if (given.length > 0) criteria.set(key, { key, values: given, known, isList, isPattern: false });
  };
  for (const name of new Set(call.query.keys())) {
    const match = /^filter\[(.+?)\](\[\])?$/.exec(name);
    if (match?.[1]) add(match[1], call.query.getAll(name), match[2] !== undefined);
  }
  const inBody = call.body['filter'];
  if (isRecord(inBody)) {
    for (const [key, value] of Object.entries(inBody))
      add(key.replace(/\[\]$/, ''), asTexts(value), Array.isArray(value));
  }
  for (const key of patterns) {
    const criterion = criteria.get(key);
    if (criterion) criterion.isPattern = true;
  }
  return criteria;
}

function testPattern(pattern: string, text: string): boolean {
  try {
    return new RegExp(pattern, 'i').test(text);
  } catch {
    // half-typed patterns arrive all the time; they find nothing
    return false;
  }
}

const switches = new Map([
  ['true', true],
  ['false', false],
  ['1', true],
  ['0', false],
]);

function equals(value: unknown, wanted: string): boolean {
  if (typeof value === 'boolean') return switches.get(wanted) === value;
  if (typeof value === 'number' && (wanted === 'true' || wanted === 'false')) return value > 0 === (wanted === 'true');
  return String(value).toLowerCase() === wanted.toLowerCase();
}

function isNamed(value: unknown, { known, values }: Criterion): boolean {
  if (known.has(String(value).toLowerCase())) return true;
  const isSwitch = typeof value === 'boolean' || known.has('true') || known.has('false');
  return isSwitch && values.some((wanted) => equals(value, wanted));
}

/** Lists ask for "one of", switches and numbers for the same value, texts for a part of them. */
export function matches(value: unknown, criterion: Criterion): boolean {
  const values: unknown[] = Array.isArray(value) ? value : [value];
  if (criterion.isList) return values.some((item) => isNamed(item, criterion));
  const wanted = criterion.values[0] ?? '';
  return values.some((item) => {
    if (criterion.isPattern) return testPattern(wanted, String(item ?? ''));
    if (typeof item === 'number' || typeof item === 'boolean') return equals(item, wanted);
    return String(item ?? '')
      .toLowerCase()
      .includes(wanted.toLowerCase());
  });
}

const singular = (name: string): string => plain(name).replace(/(?<=[a-z]{3})s$/, '');

function member(record: unknown, name: string): unknown {
  if (!isRecord(record)) return undefined;
  const key = Object.keys(record).find((candidate) => singular(candidate) === singular(name));
  return key === undefined ? undefined : record[key];
}

/** Finds "Hosts.name" in `{Host: {name}}`, `{host: {name}}` or `{name}`. */
export function lookUp(row: unknown, key: string): unknown {
  const parts = key.split('.');
  const field = parts.at(-1) ?? key;
  const model = parts.length > 1 ? member(row, parts[0] ?? '') : undefined;
  const value = member(model, field) ?? member(row, field);
  if (value !== undefined || !isRecord(row)) return value;
  for (const part of Object.values(row)) {
    const inside = member(part, field);
    if (inside !== undefined) return inside;
  }
  return undefined;
}

const collator = new Intl.Collator('en', { numeric: true, sensitivity: 'base' });

export function compare(left: unknown, right: unknown): number {
  const [first, second]: unknown[] = [left, right].map((value) =>
    Array.isArray(value) ? (value as unknown[])[0] : value,
  );
  if (first === second) return 0;
  if (first === undefined || first === null) return 1;
  if (second === undefined || second === null) return -1;
  if (typeof first === 'number' && typeof second === 'number') return first - second;
  return collator.compare(String(first), String(second));
}
