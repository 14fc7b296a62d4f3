import type { IdList } from '../../monitoring/object-form';
import type { SettingName } from '../../monitoring/object-form/setting-fields';
import type { FieldErrors } from '../../shared/requests';

/** The settings as they are sent; null where the hosts keep what they have. */
export interface HostDetails {
  hosts_to_containers_sharing: IdList;
  description: string | null;
  host_url: string | null;
  tags: string | null;
  check_interval: number | null;
  retry_interval: number | null;
  max_check_attempts: number | null;
  notification_interval: number | null;
  notes: string | null;
  priority: number;
  satellite_id: number | null;
  contacts: IdList;
  contactgroups: IdList;
}

const keepFlags = ['keepSharedContainers', 'keepContacts', 'keepContactgroups'] as const;
const editFlags = [
  'editSharedContainers',
  'editDescription',
  'editTags',
  'editPriority',
  'editCheckInterval',
  'editRetryInterval',
  'editMaxNumberOfCheckAttempts',
  'editNotificationInterval',
  'editContacts',
  'editContactgroups',
  'editHostUrl',
  'editNotes',
  'editSatellites',
] as const;

export type KeepFlag = (typeof keepFlags)[number];
export type EditFlag = (typeof editFlags)[number];
export type HostEditDetailsRecord = { Host: HostDetails } & Record<KeepFlag | EditFlag, boolean>;

export interface DetailField {
  flag: EditFlag;
  name: SettingName & keyof HostDetails;
  /** Lists can be added to what the hosts have in place of replacing it. */
  keep?: KeepFlag;
}

/** In the order of the screen. */
export const detailFields: readonly DetailField[] = [
  { flag: 'editSharedContainers', name: 'hosts_to_containers_sharing', keep: 'keepSharedContainers' },
  { flag: 'editDescription', name: 'description' },
  { flag: 'editTags', name: 'tags' },
  { flag: 'editPriority', name: 'priority' },
  { flag: 'editSatellites', name: 'satellite_id' },
  { flag: 'editCheckInterval', name: 'check_interval' },
  { flag: 'editRetryInterval', name: 'retry_interval' },
  { flag: 'editMaxNumberOfCheckAttempts', name: 'max_check_attempts' },
  { flag: 'editNotificationInterval', name: 'notification_interval' },
  { flag: 'editContacts', name: 'contacts', keep: 'keepContacts' },
  { flag: 'editContactgroups', name: 'contactgroups', keep: 'keepContactgroups' },
  { flag: 'editHostUrl', name: 'host_url' },
  { flag: 'editNotes', name: 'notes' },
];

const noDetails = (): HostDetails => ({
  hosts_to_containers_sharing: { _ids: [] },
  description: null,
  host_url: null,
  tags: null,
  check_interval: null,
  retry_interval: null,
  max_check_attempts: null,
  notification_interval: null,
  notes: null,
  priority: 0,
  satellite_id: null,
  contacts: { _ids: [] },
  contactgroups: { _ids: [] },
});

const allOff = <Flag extends string>(flags: readonly Flag[]): Record<Flag, boolean> =>
  Object.fromEntries(flags.map((flag) => [flag, false])) as Record<Flag, boolean>;

export const freshDetails = (): HostEditDetailsRecord => ({
  Host: noDetails(),
  ...allOff(keepFlags),
  ...allOff(editFlags),
});

/** Unlocks a field, or locks it and forgets what was entered. */
export function toggled(record: HostEditDetailsRecord, { flag, name, keep }: DetailField): HostEditDetailsRecord {
  const isOpen = !record[flag];
  const Host = { ...record.Host, ...(isOpen ? {} : { [name]: noDetails()[name] }) };
  // There is no host without a priority
  if (name === 'priority' && isOpen) Host.priority = 1;
  return { ...record, Host, [flag]: isOpen, ...(keep && !isOpen ? { [keep]: false } : {}) };
}

/** No host can do without these. Texts and lists may be emptied. */
const needed: readonly SettingName[] = [
  'check_interval',
  'retry_interval',
  'max_check_attempts',
  'notification_interval',
  'satellite_id',
];

/** What was unlocked and not filled in: hundreds of hosts would lose it. */
export function missingDetails(record: HostEditDetailsRecord, message: string): FieldErrors | null {
  const missing = detailFields.filter(
    ({ flag, name }) => record[flag] && needed.includes(name) && record.Host[name] === null,
  );
  return missing.length > 0 ? Object.fromEntries(missing.map(({ name }) => [name, { _empty: message }])) : null;
}

/** Unlocked tags without an entry take all tags away; locked ones stay as they are. */
export const withTags = (record: HostEditDetailsRecord): HostEditDetailsRecord =>
  record.editTags ? { ...record, Host: { ...record.Host, tags: record.Host.tags ?? '' } } : record;
