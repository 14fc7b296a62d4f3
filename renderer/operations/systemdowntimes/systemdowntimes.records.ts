import type { ListAnswer } from '../../shared/lists/lists.records';
import type { ListOrRecord } from '../../shared/records';

export interface RecurringDowntime {
  id: number;
  author: string;
  comment: string;
  weekdaysHuman: ListOrRecord<string>;
  dayOfMonth: ListOrRecord<string | number>;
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
  /** Without an id. */
  Satellite?: Omit<NamedObject, 'id'>;
}

export interface RecurringDowntimeAnswer extends ListAnswer {
  all_host_recurring_downtimes?: readonly RecurringDowntimeRow[];
  all_service_recurring_downtimes?: readonly RecurringDowntimeRow[];
  all_hostgroup_recurring_downtimes?: readonly RecurringDowntimeRow[];
  all_node_recurring_downtimes?: readonly RecurringDowntimeRow[];
  all_satellite_recurring_downtimes?: readonly RecurringDowntimeRow[];
}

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
