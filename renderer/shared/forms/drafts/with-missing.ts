import { wantedChoice } from '../../controls/select/former-choice';
import { isRecord } from '../merge/merged';

/** Those of a record, by its members. */
type Fields = Readonly<Record<string, (() => object) | undefined>>;

/**
 * A record with all that is chosen, also what only another container offers. Whoever leaves can be on the way to that one, and
 * what the present one lacks goes again as soon as its options are there.
 */
export function withMissing<Value>(value: Value, field: unknown): Value {
  if (typeof field !== 'function') return value;
  if (!isRecord(value)) return wantedChoice(value, (field as () => object)()) as Value;
  const fields = field as unknown as Fields;
  return Object.fromEntries(
    Object.entries(value).map(([name, member]) => [name, withMissing(member, fields[name])]),
  ) as Value;
}
