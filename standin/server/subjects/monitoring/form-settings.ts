import { isRecord, type Body } from '../../rules/call';
import type { ArgumentValue, CheckSettings, Host, Ids, Service, Template } from '../../world/records';

/** In whatever order a form names the members of its records. */
const ordered = (_: string, part: unknown): unknown =>
  isRecord(part) ? Object.fromEntries(Object.entries(part).sort(([one], [other]) => (one < other ? -1 : 1))) : part;

const isSame = (one: unknown, other: unknown): boolean =>
  JSON.stringify(one, ordered) === JSON.stringify(other, ordered);

/** What a sent form changes against the template; everything else goes on following it. */
export function ownSettings(
  template: Template | undefined,
  record: Body,
  kind: 'host' | 'service',
): Partial<CheckSettings> {
  const own: Partial<CheckSettings> = {};
  const inherited: Body = template?.settings ?? {};
  // members of groups and argument values are kept elsewhere
  const elsewhere = ['hostgroups', 'servicegroups', 'argumentvalues'];
  for (const [key, value] of Object.entries(inherited)) {
    if (key in record && !elsewhere.includes(key) && !isSame(record[key], value)) {
      own[key] = record[key];
    }
  }
  const rows = record[`${kind}commandargumentvalues`];
  if (Array.isArray(rows)) {
    const values = rows.filter(isRecord).map((row): ArgumentValue => ({
      commandargument_id: Number(row['commandargument_id']),
      value: String(row['value'] ?? ''),
    }));
    if (JSON.stringify(values) !== JSON.stringify(inherited['argumentvalues'] ?? [])) own['argumentvalues'] = values;
  }
  return own;
}

export const idsIn = (value: unknown): Ids => ({
  _ids: isRecord(value) && Array.isArray(value['_ids']) ? value['_ids'].map(Number) : [],
});

/** The record that a form edits: the settings in force with the object's own identity and members. */
export function formRecord(settings: CheckSettings, object: Host | Service): Body {
  const inner = ['own', 'monitored', 'argumentvalues'];
  return Object.fromEntries(Object.entries({ ...settings, ...object }).filter(([key]) => !inner.includes(key)));
}
