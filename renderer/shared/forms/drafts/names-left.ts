import { leftNames } from '../../controls/select/left-names';
import type { TypedName } from '../../controls/select/select-value';
import { isRecord } from '../merge/merged';

/** By the places of their fields in the record. */
export type NamesLeft = Readonly<Record<string, readonly TypedName[]>>;

function fieldsOf(value: unknown, field: unknown, place = ''): [place: string, field: object][] {
  if (typeof field !== 'function') return [];
  if (!isRecord(value)) return [[place, (field as () => object)()]];
  const fields = field as unknown as Readonly<Record<string, unknown>>;
  return Object.entries(value).flatMap(([name, member]) => fieldsOf(member, fields[name], `${place}.${name}`));
}

/** What was typed into the selects of a form that is left, and is no choice yet: a slow server is still looking for it. */
export function namesLeft(record: object, fields: unknown): NamesLeft | undefined {
  const names = fieldsOf(record, fields).map(([place, field]) => [place, leftNames(field)()] as const);
  const left = names.filter(([, typed]) => typed.length > 0);
  return left.length > 0 ? Object.fromEntries(left) : undefined;
}

export function lookAgain(names: NamesLeft, record: object, fields: unknown): void {
  for (const [place, field] of fieldsOf(record, fields)) if (names[place]) leftNames(field).set(names[place]);
}
