import type { Observable } from 'rxjs';
import { historyFlags, historyList, periodFields } from '../../monitoring/object-history/history-list';
import { hostKind, ObjectKind } from '../../monitoring/states';
import { Column, FilterField, ListParameters, ShownList } from '../../shared/lists';
import { marker } from '../../shared/translation/marker';
import type { NotificationListAnswer, NotificationRow } from './notifications.records';
import { NotificationListParams, notificationModel } from './notifications.rules';

export interface NotificationList {
  kind: ObjectKind;
  /** The notifications of one object: its name stands above the list and not in each row. */
  ofOneObject: boolean;
  list: ShownList<NotificationRow>;
  columns: readonly Column[];
  filterFields: readonly FilterField[];
}

/** Make it in a screen's field initialiser; `vtx-notification-list` shows it. */
export function notificationList(
  kind: ObjectKind,
  load: (parameters: ListParameters) => Observable<NotificationListAnswer>,
  { ofOneObject = false } = {},
): NotificationList {
  const model = notificationModel(kind);
  const text = (label: string, placeholder: string, key: string): FilterField => ({
    kind: 'text',
    label,
    placeholder,
    key: `filter[${key}]`,
  });
  const ofList = <Entry>(...entries: Entry[]): Entry[] => (ofOneObject ? [] : entries);
  const ofServiceList = <Entry>(...entries: Entry[]): Entry[] => (kind === hostKind ? [] : ofList(...entries));
  return {
    kind,
    ofOneObject,
    list: historyList({
      kind,
      model,
      parameters: () => NotificationListParams(kind),
      load,
      rows: ({ all_notifications }) => all_notifications,
    }),
    columns: [
      { heading: marker('State'), sort: `${model}.state`, width: 4 },
      ...ofList({ heading: marker('Host'), sort: 'Hosts.name', width: 8, grow: 1 }),
      ...ofServiceList({ heading: marker('Service'), sort: 'servicename', width: 8, grow: 1 }),
      { heading: marker('Date'), sort: `${model}.start_time`, width: 9.5 },
      { heading: marker('Contact'), sort: 'Contacts.name', width: 10, grow: 1 },
      { heading: marker('Notification Method'), sort: 'Commands.name', width: 10, grow: 1 },
      { heading: marker('Notification Reason'), sort: `${model}.reason_type`, width: 10.25 },
      // Beside an open menu the longest table scrolls sideways anyway: its lines needn't break
      { heading: marker('Output'), sort: `${model}.output`, width: ofServiceList(14)[0] ?? 10, grow: 3 },
    ],
    filterFields: [
      ...periodFields,
      text(marker('Output'), marker('Filter by output'), `${model}.output`),
      text(marker('Notification Method'), marker('Filter by notification method'), 'Commands.name'),
      ...ofList(text(marker('Host'), marker('Filter by host name'), 'Hosts.name')),
      text(marker('Contact'), marker('Filter by contact name'), 'Contacts.name'),
      ...ofServiceList(text(marker('Service'), marker('Filter by service name'), 'servicename')),
      ...historyFlags(kind, model),
    ],
  };
}
