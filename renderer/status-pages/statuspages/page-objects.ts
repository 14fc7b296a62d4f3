import { isSameKey, type Option } from '../../shared/records';
import { marker } from '../../shared/translation/marker';
import type {
  StatuspageObject,
  StatuspageObjectKind,
  StatuspageObjectSettings,
  StatuspageRecord,
} from './statuspages.records';

export interface ObjectKindTexts {
  kind: StatuspageObjectKind;
  label: string;
  /** Above the names in the table of the chosen ones. */
  heading: string;
  placeholder: string;
  aliasPlaceholder: string;
  /** Begins the names of the fields in the table. */
  field: string;
  permission: readonly [string, string];
}

export const objectKinds: readonly ObjectKindTexts[] = [
  {
    kind: 'hostgroups',
    label: marker('Host groups'),
    heading: marker('Hostgroup name'),
    placeholder: marker('Please choose'),
    aliasPlaceholder: marker('Set alias for hostgroup'),
    field: 'hostgroup',
    permission: ['hostgroups', 'extended'],
  },
  {
    kind: 'servicegroups',
    label: marker('Service groups'),
    heading: marker('Servicegroup name'),
    placeholder: marker('Please choose'),
    aliasPlaceholder: marker('Set alias for servicegroup'),
    field: 'servicegroup',
    permission: ['servicegroups', 'extended'],
  },
  {
    kind: 'hosts',
    label: marker('Hosts'),
    heading: marker('Host name'),
    placeholder: marker('Please choose'),
    aliasPlaceholder: marker('Set alias for host'),
    field: 'host',
    permission: ['hosts', 'browser'],
  },
  {
    kind: 'services',
    label: marker('Services'),
    heading: marker('Service name'),
    placeholder: marker('Please choose'),
    aliasPlaceholder: marker('Set alias for service'),
    field: 'service',
    permission: ['services', 'browser'],
  },
];

export const selectionOf = (kind: StatuspageObjectKind) => `selected_${kind}` as const;

const isObject =
  (id: number) =>
  (object: StatuspageObject): boolean =>
    isSameKey(object.id, id);

const plainSettings: StatuspageObjectSettings = { display_alias: '', group_tags: null };

/** What a page says about an object. It goes by the object's id, so a search that replaces the options changes nothing. */
export const settingsOf = (objects: readonly StatuspageObject[], id: number): StatuspageObjectSettings =>
  objects.find(isObject(id))?._joinData ?? plainSettings;

export function withSettings(
  objects: readonly StatuspageObject[],
  id: number,
  changes: Partial<StatuspageObjectSettings>,
): StatuspageObject[] {
  const changed = { id, _joinData: { ...settingsOf(objects, id), ...changes } };
  const isKnown = objects.some(isObject(id));
  if (!isKnown) return [...objects, changed];
  return objects.map((object) => (isObject(id)(object) ? { ...object, ...changed } : object));
}

/** Joined as the server keeps them; none are null. */
export const joinTags = (tags: readonly string[]): string | null => (tags.length > 0 ? tags.join(',') : null);

/** The chosen options in the order of the list. */
export function chosenOptions(options: readonly Option[], ids: readonly number[]): Option[] {
  const chosen = new Set(ids);
  return options.filter(({ key }) => chosen.has(key));
}

export type ObjectOptions = Readonly<Record<StatuspageObjectKind, readonly Option[]>>;

/** The record as the server takes it: for each chosen object one entry, and no identifier without a public page. */
export function sentRecord(record: StatuspageRecord, options: ObjectOptions): StatuspageRecord {
  const sent: StatuspageRecord = {
    ...record,
    public_identifier: record.public ? record.public_identifier || null : null,
  };
  for (const { kind } of objectKinds) {
    const ids = record[selectionOf(kind)]._ids;
    const offered = chosenOptions(options[kind], ids);
    // Their names may not be there yet: they stay chosen all the same
    const nameless = ids.filter((id) => !offered.some(({ key }) => key === id));
    const names = new Map(offered.map(({ key, value }) => [key, value]));
    const ordered = [...new Set([...offered.map(({ key }) => key), ...nameless])];
    sent[selectionOf(kind)] = { _ids: ordered };
    sent[kind] = ordered.map((id) => {
      const { display_alias, group_tags } = settingsOf(record[kind], id);
      const value = names.get(id) ?? record[kind].find(isObject(id))?.value ?? '';
      return { key: id, id, value, _joinData: { display_alias, group_tags: group_tags || null } };
    });
  }
  return sent;
}

/** What an address may hold: anything else vanishes while it is typed. */
export const asIdentifier = (text: string): string => text.replace(/[^a-zA-Z0-9-]/g, '');
