import type { ListParameters } from '../../shared/lists';
import { toWireDateTime, valuesOf } from '../../shared/records';
import { serverNow } from '../../shared/time/timezone.service';
import { marker } from '../../shared/translation/marker';
import { tickedOf } from '../resources/resources.rules';
import {
  ScmNotificationLogTypesEnum,
  type MailinglistRole,
  type RecipientRole,
  type ResourcegroupRecord,
} from './resourcegroups.records';

const day = 86_400_000;

export const ResourcegroupListParams = (): ListParameters => ({
  angular: true,
  scroll: true,
  sort: 'Containers.name',
  page: 1,
  direction: 'asc',
  'filter[Resourcegroups.id][]': [],
  'filter[Containers.name]': '',
  'filter[Resourcegroups.description]': '',
});

/** Newest first, from 120 days ago: reminders come daily, and somebody may ask for last quarter's. */
export const ScmNotificationLogListParams = (now = serverNow()): ListParameters => ({
  angular: true,
  scroll: true,
  sort: 'ScmNotificationsLog.created',
  page: 1,
  direction: 'desc',
  'filter[ScmNotificationsLog.created]': '',
  'filter[ScmNotificationsLog.reason_type][]': [],
  'filter[recipient]': '',
  'filter[from]': toWireDateTime(new Date(now.getTime() - 120 * day)),
  'filter[to]': toWireDateTime(new Date(now.getTime() + 5 * day)),
});

export interface NotificationReason {
  reason: ScmNotificationLogTypesEnum;
  label: string;
  symbol: string;
}

export const notificationReasons: readonly NotificationReason[] = [
  { reason: ScmNotificationLogTypesEnum.REMINDER, label: marker('Reminder'), symbol: '⏰' },
  { reason: ScmNotificationLogTypesEnum.ESCALATION, label: marker('Escalation'), symbol: '‼️' },
  { reason: ScmNotificationLogTypesEnum.STATUS_OVERVIEW, label: marker('Status report'), symbol: '🗓️' },
  {
    reason: ScmNotificationLogTypesEnum.CUMULATIVE_STATUS_SUMMARY,
    label: marker('Cumulative status report'),
    symbol: '📑',
  },
];

export const reasonTypesFromFilter = (ticked: unknown): number[] =>
  tickedOf(
    notificationReasons.map(({ reason }) => reason),
    ticked,
  );

export interface RecipientBlock {
  role: RecipientRole;
  mailinglists: MailinglistRole;
  label: string;
}

/** From those who are told last to those who report each day. */
export const recipientBlocks: readonly RecipientBlock[] = [
  { role: 'region_managers', mailinglists: 'mailinglist_region_managers', label: marker('Region Managers') },
  { role: 'managers', mailinglists: 'mailinglist_managers', label: marker('Managers') },
  { role: 'users', mailinglists: 'mailinglist_users', label: marker('Users') },
];

export const freshResourcegroup = (): ResourcegroupRecord => ({
  container: { name: '', parent_id: null },
  description: '',
  timeperiod_id: null,
  reminder_time: null,
  deadline: '',
  users: { _ids: [] },
  managers: { _ids: [] },
  region_managers: { _ids: [] },
  mailinglist_users: { _ids: [] },
  mailinglist_managers: { _ids: [] },
  mailinglist_region_managers: { _ids: [] },
});

type Named = readonly { id: number }[];

/** What a stored group looks like to its form: servers tell of its recipients by their ids, or in full as in the list. */
export function editedResourcegroup(
  stored: Omit<ResourcegroupRecord, RecipientRole | MailinglistRole> &
    Partial<Record<RecipientRole | MailinglistRole, { _ids: number[] } | Named>>,
): ResourcegroupRecord {
  const idsOf = (role: RecipientRole | MailinglistRole): { _ids: number[] } => {
    const people = stored[role] ?? [];
    return '_ids' in people ? people : { _ids: valuesOf(people).map(({ id }) => id) };
  };
  return {
    ...stored,
    users: idsOf('users'),
    managers: idsOf('managers'),
    region_managers: idsOf('region_managers'),
    mailinglist_users: idsOf('mailinglist_users'),
    mailinglist_managers: idsOf('mailinglist_managers'),
    mailinglist_region_managers: idsOf('mailinglist_region_managers'),
  };
}
