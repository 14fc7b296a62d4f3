import { historyPeriod } from '../../monitoring/object-history/history-list';
import { hostKind, ObjectKind } from '../../monitoring/states';
import type { ListAnswer, ListParameters } from '../../shared/lists';
import { marker } from '../../shared/translation/marker';

export enum NotificationReasonTypesEnum {
  NOTIFICATION_NORMAL = 0,
  NOTIFICATION_ACKNOWLEDGEMENT = 1,
  NOTIFICATION_FLAPPINGSTART = 2,
  NOTIFICATION_FLAPPINGSTOP = 3,
  NOTIFICATION_FLAPPINGDISABLED = 4,
  NOTIFICATION_DOWNTIMESTART = 5,
  NOTIFICATION_DOWNTIMEEND = 6,
  NOTIFICATION_DOWNTIMECANCELLED = 7,
  NOTIFICATION_CUSTOM = 8,
}

/** By number. */
export const notificationReasons: readonly string[] = [
  marker('Alert'),
  marker('Acknowledgement set'),
  marker('Start flapping'),
  marker('Stop flapping'),
  marker('Flapping disabled'),
  marker('Downtime start'),
  marker('Downtime end'),
  marker('Downtime cancelled'),
  marker('Custom'),
];

export interface NotificationRecord {
  state: number;
  /** Formatted by the server. */
  start_time: string;
  reason_type: NotificationReasonTypesEnum;
  output: string;
}

export interface NotificationRow {
  NotificationHost?: NotificationRecord;
  NotificationService?: NotificationRecord;
  /** Lists of hosts call the name `hostname`, lists of services `name`. */
  Host?: { id: number; hostname?: string; name?: string };
  Service?: { id: number; servicename: string };
  Contact: { id: number; name: string };
  Command: { name: string };
}

export interface NotificationListAnswer extends ListAnswer {
  all_notifications: readonly NotificationRow[];
}

export const notificationModel = (kind: ObjectKind): string =>
  kind === hostKind ? 'NotificationHosts' : 'NotificationServices';

export function NotificationListParams(kind: ObjectKind): ListParameters {
  const model = notificationModel(kind);
  return {
    angular: true,
    scroll: true,
    sort: `${model}.start_time`,
    page: 1,
    direction: 'desc',
    [`filter[${model}.output]`]: '',
    [`filter[${model}.state][]`]: [],
    'filter[Hosts.name]': '',
    ...(kind === hostKind ? {} : { 'filter[servicename]': '' }),
    'filter[Contacts.name]': '',
    'filter[Commands.name]': '',
    ...historyPeriod(new Date()),
  };
}

/** A contact as its details show it. Switches come as true or as numbers. */
export interface ContactDetails {
  name: string;
  description: string;
  email: string;
  phone: string;
  readonly [notificationSwitch: string]: string | number | boolean | null;
}
