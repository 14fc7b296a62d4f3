import type { ListParameters } from '../../shared/lists';
import { asRecord, valuesOf } from '../../shared/records';
import { marker } from '../../shared/translation/marker';
import type { DynamicalFormField } from '../shared';
import { storableValues, valuesOfFields } from '../shared/described-fields/described-fields.rules';
import type { ImporterRecord, ImporterRule, NewImporter } from './importers.records';

export const ImporterListParams = (): ListParameters => ({
  angular: true,
  scroll: true,
  sort: 'Importers.name',
  page: 1,
  direction: 'asc',
  'filter[Importers.id][]': [],
  'filter[Importers.name]': '',
  'filter[Importers.description]': '',
});

export interface DataSourceType {
  key: string;
  value: string;
  icon: string;
}

export const DataSourceTypes: readonly DataSourceType[] = [
  { key: 'csv_with_header', value: marker('CSV with header'), icon: 'fa-solid fa-file-csv' },
  { key: 'csv_without_header', value: marker('CSV without header'), icon: 'fa-solid fa-file-lines' },
  { key: 'idoit', value: marker('i-doit'), icon: 'fa-solid fa-link' },
  { key: 'vantorix_agent', value: marker('Vantorix Agent'), icon: 'fa-solid fa-user-secret' },
  { key: 'itop', value: marker('iTop'), icon: 'fa-solid fa-sitemap' },
  { key: 'external_monitoring', value: marker('External Monitoring'), icon: 'fa-solid fa-binoculars' },
];

const unknownSource: DataSourceType = { key: '', value: '', icon: 'fa-solid fa-database' };

export const dataSourceOf = (key: string): DataSourceType =>
  DataSourceTypes.find((type) => type.key === key) ?? { ...unknownSource, value: key };

/** Their data comes in a file; all others are asked by the server. */
export const isCsv = (key: string): boolean => key === 'csv_with_header' || key === 'csv_without_header';

export const matchFields = [
  { key: 'hostname', value: marker('Host name') },
  { key: 'description', value: marker('Description') },
  { key: 'address', value: marker('Address') },
  { key: 'software', value: marker('Software') },
];

export const freshImporter = (): ImporterRecord => ({
  container_id: null,
  name: '',
  description: '',
  data_source: 'csv_with_header',
  hostname_regex: '',
  allow_empty_hosts: 0,
  disable_updates: 0,
  force_disable_hosts: 0,
  re_enable_hosts: 0,
  force_delete: 0,
  keep_container_settings: 1,
  keep_satellite_settings: 1,
  config: {},
  hostdefault_id: 0,
  external_system_id: null,
  external_monitorings: { _ids: [] },
  importers_to_hostdefaults: [],
});

export const freshRule = (): ImporterRule => ({ field: 'hostname', regex: '', hostdefault_id: 0 });

/**
 * The stored record for the form: what the server writes as an empty list or leaves out becomes what the form needs, and ids
 * that it writes as texts are numbers, as those of the choices. The settings of its source stand beside the record from the
 * start, since a save without them would empty them.
 */
export const editedImporter = (stored: ImporterRecord): ImporterRecord => ({
  ...storableValues(asRecord(stored.config)?.mapping),
  ...stored,
  config: asRecord(stored.config) ?? {},
  hostdefault_id: Number(stored.hostdefault_id),
  external_system_id: stored.external_system_id && Number(stored.external_system_id),
  external_monitorings: { _ids: valuesOf(asRecord(stored.external_monitorings)?._ids).map(Number) },
  importers_to_hostdefaults: valuesOf(stored.importers_to_hostdefaults).map((rule) => ({
    ...rule,
    hostdefault_id: Number(rule.hostdefault_id),
  })),
});

/** The rules count in the order in which they stand. */
export const sentImporter = (record: ImporterRecord): ImporterRecord => ({
  ...record,
  importers_to_hostdefaults: record.importers_to_hostdefaults.map((rule, order) => ({ ...rule, order })),
});

/** A new importer names the host defaults of its rules by their ids as texts. */
export const sentNewImporter = (record: ImporterRecord): NewImporter => ({
  ...record,
  importers_to_hostdefaults: sentImporter(record).importers_to_hostdefaults.map((rule) => ({
    ...rule,
    hostdefault_id: String(rule.hostdefault_id),
  })),
});

/**
 * The described settings for a record that holds them flat: as the user has left them before, else with the server's values;
 * one without a value goes.
 */
export function settingsFrom(
  fields: readonly DynamicalFormField[],
  mapping: Readonly<Record<string, unknown>> | undefined,
  before?: ImporterRecord,
): Record<string, unknown> {
  const proposed = valuesOfFields(fields, mapping);
  const left = valuesOfFields(fields, before);
  return Object.fromEntries(fields.map(({ ngModel }) => [ngModel, left[ngModel] ?? proposed[ngModel]]));
}

/** The settings of sources that can stand beside an importer's own members: those that were described, and those that are stored. */
export function settingNames(described: readonly string[], ...records: readonly ImporterRecord[]): string[] {
  const own = freshImporter();
  const stored = records.flatMap(({ config }) => Object.keys(storableValues(config.mapping)));
  return [...new Set([...described, ...stored])].filter((name) => !(name in own));
}

/** Whoever chooses another source and this one again, and leaves before its settings have come, has none of them. */
export const hasSettingsOf = (record: object, stored: ImporterRecord): boolean =>
  settingNames([], stored).every((name) => (record as Readonly<Record<string, unknown>>)[name] !== undefined);

/** Takes the settings of a former source out of a record. */
export const withoutSettings = (record: ImporterRecord, described: readonly string[]): Record<string, undefined> =>
  Object.fromEntries(settingNames(described, record).map((name) => [name, undefined]));
