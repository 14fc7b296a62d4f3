import type { ListAnswer, ListParameters } from '../../shared/lists';

export interface RecurringDowntime {
  id: number;
  author: string;
  comment: string;
  weekdaysHuman: readonly string[];
  dayOfMonth: readonly (string | number)[];
  startTime: string;
  duration: number | string;
  downtimeTypeId: number | string;
}

interface NamedObject {
  id: number;
  name: string;
  allow_edit?: boolean;
}

export interface RecurringDowntimeRow {
  Systemdowntime: RecurringDowntime;
  Host?: NamedObject;
  Service?: { id: number; servicename: string };
  Hostgroup?: { id: number; allow_edit: boolean };
  Container?: NamedObject;
}

export interface RecurringDowntimeAnswer extends ListAnswer {
  all_host_recurring_downtimes?: readonly RecurringDowntimeRow[];
  all_service_recurring_downtimes?: readonly RecurringDowntimeRow[];
  all_hostgroup_recurring_downtimes?: readonly RecurringDowntimeRow[];
  all_node_recurring_downtimes?: readonly RecurringDowntimeRow[];
}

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
};

/** What a form edits and sends. The fields of the other kind of period travel along as they stand. */
export interface Systemdowntime {
  is_recurring: 0 | 1;
  /** "1" is Monday. */
  weekdays: string[];
  /** Numbers separated by commas, as typed. */
  day_of_month: string;
  from_date: string;
  from_time: string;
  to_date: string;
  to_time: string;
  /** Minutes. */
  duration: number;
  downtime_type: string;
  /** "1": the hosts with all their services. */
  downtimetype_id: string;
  objecttype_id: number;
  object_id: number[];
  comment: string;
  is_recursive: 0 | 1;
}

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
