import type { ListParameters } from '../../shared/lists';
import type { Systemdowntime } from './systemdowntimes.records';

const listParameters = (names: readonly string[]): ListParameters => ({
  angular: true,
  scroll: true,
  sort: 'Systemdowntimes.from_time',
  page: 1,
  direction: 'desc',
  'filter[Systemdowntimes.author]': '',
  'filter[Systemdowntimes.comment]': '',
  ...Object.fromEntries(names.map((name) => [`filter[${name}]`, ''])),
});

/** A host group's name is the name of its container. */
export const SystemdowntimeListParams = {
  host: () => listParameters(['Hosts.name']),
  service: () => listParameters(['Hosts.name', 'servicename']),
  hostgroup: () => listParameters(['Containers.name']),
  node: () => listParameters(['Containers.name']),
  satellite: () => listParameters(['Satellites.name']),
};

export const freshDowntime = (sent: { downtime_type: string; objecttype_id: number }): Systemdowntime => ({
  is_recurring: 0,
  weekdays: [],
  day_of_month: '',
  from_date: '',
  from_time: '',
  to_date: '',
  to_time: '',
  duration: 15,
  downtimetype_id: '0',
  object_id: [],
  comment: '',
  is_recursive: 0,
  ...sent,
});
