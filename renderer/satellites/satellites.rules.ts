import type { ListParameters } from '../shared/lists';
import { marker } from '../shared/translation/marker';
import { type SatelliteRecord, SatelliteTaskStatus, type SyncMethod } from './satellites.records';

const firstPage = { scroll: true, page: 1, 'filter[Satellites.name]': '' } as const;

/** What each list of satellites starts with, and returns to at a reset. */
export const SatelliteListParams = {
  index: (): ListParameters => ({
    angular: true,
    ...firstPage,
    sort: 'Satellites.name',
    direction: 'asc',
    'filter[Satellites.address]': '',
    'filter[Satellites.description]': '',
    'filter[Satellites.sync_method][]': [],
  }),
  status: (): ListParameters => ({
    angular: true,
    ...firstPage,
    sort: 'Satellites.name',
    direction: 'asc',
    'filter[Satellites.address]': '',
    'filter[Satellites.sync_method][]': [],
    'filter[status][]': [],
  }),
  /** The only one that the server answers without `angular`. */
  info: (): ListParameters => ({
    ...firstPage,
    sort: 'Satellites.name',
    direction: 'desc',
    'filter[SatelliteInformation.vtx_version]': '',
    'filter[SatelliteInformation.os_version]': '',
  }),
  tasks: (): ListParameters => ({
    angular: true,
    ...firstPage,
    sort: 'SatelliteTasks.id',
    direction: 'desc',
    'filter[SatelliteTasks.task]': '',
    'filter[SatelliteTasks.status][]': [],
  }),
};

export interface Choice<Key> {
  key: Key;
  /** English. */
  value: string;
}

export const syncMethods: readonly Choice<SyncMethod>[] = [
  { key: 'ssh', value: 'SSH' },
  { key: 'https_pull', value: marker('HTTPS pull mode') },
  { key: 'https_push', value: marker('HTTPS push mode') },
];

export const syncStatuses: readonly Choice<number>[] = [
  { key: 0, value: marker('Unknown') },
  { key: 1, value: marker('Success') },
  { key: 2, value: marker('Error') },
];

export const taskStatuses: readonly Choice<SatelliteTaskStatus>[] = [
  { key: SatelliteTaskStatus.Unknown, value: marker('Unknown') },
  { key: SatelliteTaskStatus.Queued, value: marker('Queued') },
  { key: SatelliteTaskStatus.Running, value: marker('Running // a task') },
  { key: SatelliteTaskStatus.Success, value: marker('Success') },
  { key: SatelliteTaskStatus.Failed, value: marker('Failed // a task') },
  { key: SatelliteTaskStatus.Aborted, value: marker('Aborted') },
];

export const freshSatellite = (): SatelliteRecord => ({
  container_id: 0,
  name: '',
  description: '',
  address: '',
  sync_method: 'ssh',
  timezone: Intl.DateTimeFormat().resolvedOptions().timeZone,
});

/** Without what the server keeps of a satellite besides, such as a port or a key: that goes back as it came, and no form keeps it. */
export const editable = (satellite: SatelliteRecord): SatelliteRecord =>
  Object.fromEntries(
    Object.entries(satellite).filter(([name]) => name === 'id' || name in freshSatellite()),
  ) as unknown as SatelliteRecord;
