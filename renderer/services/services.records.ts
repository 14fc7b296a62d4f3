import type { ListAnswer } from '../shared/lists/lists.records';
import type { ObjectTypeLabel, StatusDetails } from '../monitoring/monitoring.records';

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
