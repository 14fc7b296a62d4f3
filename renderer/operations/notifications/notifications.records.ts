import type { ListAnswer } from '../../shared/lists/lists.records';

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

/** A contact as its details show it. Switches come as true or as numbers. */
export interface ContactDetails {
  name: string;
  description: string;
  email: string;
  phone: string;
  readonly [notificationSwitch: string]: string | number | boolean | null;
}
