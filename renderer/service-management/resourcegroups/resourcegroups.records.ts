import type { ListAnswer } from '../../shared/lists/lists.records';
import type { NamedUser, ResourceStatusesEnum, StatusSummary } from '../resources/resources.records';

export interface NamedObject {
  id: number;
  name: string;
}

/** Who is reminded of a group's deadline, and who is told when it has passed. */
export type RecipientRole = 'users' | 'managers' | 'region_managers';
/** Each role has single users, and lists of people who need no account. */
export type MailinglistRole = `mailinglist_${RecipientRole}`;

export type Recipients = Record<RecipientRole, NamedUser[]> & Record<MailinglistRole, NamedObject[]>;

export interface TimeperiodOfGroup {
  name: string;
  /** Day 1 is Monday, 7 is Sunday. */
  timeperiod_timeranges: { day: number; start: string; end: string }[];
  calendar_id: number | null;
  calendar: { name: string } | null;
}

export interface ResourcegroupRow extends Recipients {
  id: number;
  container: { name: string };
  description: string;
  resource_count: number;
  statesummary: StatusSummary;
  reminder_time: number;
  deadline: string;
  timeperiod_id: number | null;
  timeperiod: TimeperiodOfGroup | null;
  /** Both formatted by the server. */
  created: string;
  last_update: string | null;
  last_update_failed: boolean;
  allow_edit: boolean;
}

export interface ResourcegroupListAnswer extends ListAnswer {
  all_resourcegroups: ResourcegroupRow[];
}

/** What a form edits and sends; a group's name is that of its container. */
export interface ResourcegroupRecord extends Record<RecipientRole | MailinglistRole, { _ids: number[] }> {
  id?: number;
  container: { name: string; parent_id: number | null };
  description: string;
  timeperiod_id: number | null;
  reminder_time: number | null;
  deadline: string;
}

export interface ResourcegroupUsedBy {
  container: { name: string };
  resources: NamedObject[];
}

/** Why somebody was written to. */
export enum ScmNotificationLogTypesEnum {
  REMINDER = 1,
  ESCALATION = 2,
  STATUS_OVERVIEW = 4,
  CUMULATIVE_STATUS_SUMMARY = 8,
}

export enum ScmNotificationLogRecipientTypesEnum {
  USER = 'user',
  MAILINGLIST = 'mailinglist',
}

export interface ScmNotification {
  id?: number;
  reason_type: ScmNotificationLogTypesEnum;
  object_type: `${ScmNotificationLogRecipientTypesEnum}`;
  object_id: number;
  recipient: string;
  unconfirmed_resources: NamedObject[];
  confirmed_resources: (NamedObject & { status: ResourceStatusesEnum })[];
  /** Formatted by the server. */
  created: string;
  has_been_sent: boolean;
}

export interface ScmNotificationAnswer extends ListAnswer {
  notifications: ScmNotification[];
  resourcegroup: { container: { name: string } };
}
