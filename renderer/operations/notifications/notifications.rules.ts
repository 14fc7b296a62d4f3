import { hostKind, ObjectKind } from '../../monitoring/states';
import { historyPeriod, type ListParameters } from '../../shared/lists';
import { marker } from '../../shared/translation/marker';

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
    ...historyPeriod(),
  };
}
