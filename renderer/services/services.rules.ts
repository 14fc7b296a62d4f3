import type { ListParameters } from '../shared/lists';
import type { MassActionItem } from '../shared/mass-actions';
import { serviceKind } from '../monitoring/states';
import { unhandledClass } from '../monitoring/status-lists/status-row';
import type { ServiceRow, ServiceListAnswer } from './services.records';

export const serviceIndexListParams = (): ListParameters => ({
  angular: true,
  scroll: true,
  sort: 'Servicestatus.current_state',
  page: 1,
  direction: 'desc',
});

const namedListParams = (): ListParameters => ({
  angular: true,
  scroll: true,
  sort: 'Hosts.name',
  page: 1,
  direction: 'asc',
  'filter[Hosts.name]': '',
  'filter[Hosts.name_regex]': false,
  'filter[servicename]': '',
  'filter[servicename_regex]': false,
});

export const serviceNotMonitoredListParams = namedListParams;

export const serviceDisabledListParams = namedListParams;

const nameOf = ({ Service }: Pick<ServiceRow, 'Service'>): string => `${Service.hostname}/${Service.servicename}`;

/** What lists have to know of their rows of services. */
export const serviceRows = {
  controller: 'services',
  rows: ({ all_services }: ServiceListAnswer): readonly ServiceRow[] => all_services,
  mayEdit: ({ Service }: ServiceRow): boolean => Service.allow_edit,
  item: (row: ServiceRow): MassActionItem => ({ id: Number(row.Service.id), displayName: nameOf(row) }),
  /** One heading for the services of a host that follow each other. */
  groupOf: ({ Host }: ServiceRow): unknown => Host.uuid,
};

export const serviceStatusRows = {
  ...serviceRows,
  showsStates: true,
  rowClass: ({ Servicestatus }: ServiceRow): string => unhandledClass(serviceKind, Servicestatus),
};
