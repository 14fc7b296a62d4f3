import type { ListAnswer, ListParameters } from '../shared/lists';
import type { StatusRecord } from '../shared/states';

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
    [field: string]: unknown;
  };
  Host: { id: number; uuid: string; address: string; [field: string]: unknown };
  Hoststatus: StatusRecord & Record<string, unknown>;
  Servicestatus?: StatusRecord & Record<string, unknown>;
  ServiceType?: { title: string; icon: string; rotate?: number; class: string; color: string };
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
