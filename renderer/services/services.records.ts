import type { ListAnswer, ListParameters } from '../shared/lists';
import type { MassActionItem } from '../shared/mass-actions';
import { serviceKind } from '../monitoring/states';
import { ObjectTypeLabel, StatusDetails, unhandledClass } from '../monitoring/status-lists/status-row';

/** Bits of a service's kind. */
export enum ServiceTypesEnum {
  GENERIC_SERVICE = 1,
  EVK_SERVICE = 2,
  SLA_SERVICE = 4,
  MK_SERVICE = 8,
  VTX_AGENT_SERVICE = 16,
  PROMETHEUS_SERVICE = 32,
  EXTERNAL_SERVICE = 64,
}

export enum ServiceStatesEnum {
  ok = 'ok',
  warning = 'warning',
  critical = 'critical',
  unknown = 'unknown',
}

export enum ServiceBrowserTabs {
  StatusInformation = 'StatusInformation',
  ServiceInformation = 'ServiceInformation',
  Timeline = 'Timeline',
  ServiceNow = 'ServiceNow',
  CustomAlerts = 'CustomAlerts',
  SLA = 'SLA',
}

export interface TypeChoice {
  id: number;
  name: string;
}

/** One row of the service lists, as far as all of them carry it. */
export interface ServiceRow {
  Service: {
    id: number;
    uuid: string;
    hostname: string;
    servicename: string;
    allow_edit: boolean;
    description?: string | null;
    priority?: number | string;
    has_graph?: boolean;
    active_checks_enabled?: boolean | number;
  };
  Host: {
    id: number;
    uuid: string;
    address: string;
    satelliteId?: number | string;
    satelliteName?: string;
    is_satellite_host?: boolean;
  };
  Hoststatus: StatusDetails;
  Servicestatus?: StatusDetails;
  ServiceType?: ObjectTypeLabel;
}

export interface ServiceListAnswer extends ListAnswer {
  all_services: ServiceRow[];
  /** The signed-in user's full name: author of commands sent from the list. */
  username?: string;
}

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
  rowClass: ({ Servicestatus }: ServiceRow): string => unhandledClass(serviceKind, Servicestatus),
};
