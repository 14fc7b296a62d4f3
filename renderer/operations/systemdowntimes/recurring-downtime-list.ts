import type { Observable } from 'rxjs';
import { Column, FilterField, ListParameters, ListState } from '../../shared/lists';
import { marker } from '../../shared/translation/marker';
import type { DowntimeKind } from './downtime-kinds';
import { recurringDowntimeTabs } from './downtime-tabs';
import type { RecurringDowntimeAnswer, RecurringDowntimeRow } from './systemdowntimes.records';
import { SystemdowntimeListParams } from './systemdowntimes.rules';

export interface DowntimeObject {
  name: string;
  route?: string;
  permission?: string;
  id?: number;
}

/** What a row is planned for: its name, or those of the service and its host, and where they lead. */
export function objectsOf({ Host, Service, Hostgroup, Container, Satellite }: RecurringDowntimeRow): DowntimeObject[] {
  if (Host) {
    return [
      { name: Host.name, route: '/hosts/browser', permission: 'hosts.browser', id: Host.id },
      ...(Service
        ? [{ name: Service.servicename, route: '/services/browser', permission: 'services.browser', id: Service.id }]
        : []),
    ];
  }
  const name = (Container ?? Satellite)?.name ?? '';
  return Hostgroup
    ? [{ name, route: '/hostgroups/extended', permission: 'hostgroups.extended', id: Hostgroup.id }]
    : [{ name }];
}

export const mayEdit = ({ Host, Hostgroup, Container, Satellite }: RecurringDowntimeRow): boolean =>
  Boolean((Host ?? Hostgroup ?? Container ?? Satellite)?.allow_edit);

const objectColumns: Record<DowntimeKind['listed'], Column[]> = {
  host: [{ heading: marker('Host name'), sort: 'Hosts.name', width: 10, grow: 1 }],
  service: [
    { heading: marker('Host name'), sort: 'Hosts.name', width: 10, grow: 1 },
    { heading: marker('Service name'), sort: 'servicename', width: 10, grow: 1 },
  ],
  hostgroup: [{ heading: marker('Host group name'), sort: 'Containers.name', width: 10, grow: 1 }],
  node: [{ heading: marker('Container name'), sort: 'Containers.name', width: 10, grow: 1 }],
  satellite: [{ heading: marker('Satellite name'), sort: 'Satellites.name', width: 10, grow: 1 }],
};

const placeholders: Readonly<Record<string, string>> = {
  'Host name': marker('Filter by host name'),
  'Service name': marker('Filter by service name'),
  'Host group name': marker('Filter by host group name'),
  'Container name': marker('Filter by container name'),
  'Satellite name': marker('Filter by satellite name'),
};

/** Make it in a screen's field initialiser; `vtx-recurring-downtime-list` shows it. */
export function recurringDowntimeList(
  kind: DowntimeKind,
  load: (parameters: ListParameters) => Observable<RecurringDowntimeAnswer>,
) {
  const columns = objectColumns[kind.listed];
  return {
    kind,
    tabs: recurringDowntimeTabs(kind.listed),
    list: new ListState<RecurringDowntimeRow, RecurringDowntimeAnswer>({
      controller: 'systemdowntimes',
      parameters: SystemdowntimeListParams[kind.listed],
      load,
      rows: (answer) => answer[`all_${kind.listed}_recurring_downtimes`]!,
      item: (row) => ({
        id: row.Systemdowntime.id,
        displayName: objectsOf(row)
          .map(({ name }) => name)
          .join('/'),
      }),
      mayEdit,
      rowButton: { heading: marker('Delete') },
    }),
    columns: [
      ...columns,
      ...(kind.mayIncludeServices
        ? [{ heading: marker('Include services'), sort: 'Systemdowntimes.downtimetype_id', width: 8 }]
        : []),
      { heading: marker('User'), sort: 'Systemdowntimes.author', width: 7, grow: 1 },
      { heading: marker('Comment'), sort: 'Systemdowntimes.comment', width: 10, grow: 2 },
      { heading: marker('Weekdays'), width: 12, grow: 2 },
      { heading: marker('Days of month'), width: 7 },
      { heading: marker('Start time'), sort: 'Systemdowntimes.from_time', width: 6 },
      { heading: marker('Duration // a column'), sort: 'Systemdowntimes.duration', width: 5.5 },
    ] satisfies Column[],
    filterFields: [
      ...columns.map(({ heading, sort }) => ({
        label: heading,
        placeholder: placeholders[heading],
        key: `filter[${sort}]`,
      })),
      { label: marker('User'), placeholder: marker('Filter by user'), key: 'filter[Systemdowntimes.author]' },
      { label: marker('Comment'), placeholder: marker('Filter by comment'), key: 'filter[Systemdowntimes.comment]' },
    ].map((field): FilterField => ({ kind: 'text', ...field })),
  };
}
