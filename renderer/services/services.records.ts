import type { UsingObjects } from '../shared/used-by/used-by.records';
import type {
  ArgumentValue,
  CheckedObject,
  ContactSet,
  IdList,
  Template,
} from '../monitoring/object-form/object-form.records';
import type { Option } from '../shared/records';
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

/** A service of a container, for a select. */
export interface ServiceOption {
  value: { Service: { id: number; servicename: string }; Host: { name: string } };
}

export interface ServiceListAnswer extends ListAnswer {
  all_services: ServiceRow[];
  /** The signed-in user's full name: author of commands sent from the list. */
  username?: string;
}

/** A service as its forms edit and send it. A stored one carries more, such as its id. */
export interface ServiceRecord extends CheckedObject {
  id?: number;
  uuid?: string;
  service_type?: number;
  host_id: number;
  servicetemplate_id: number;
  notify_on_warning: number;
  notify_on_critical: number;
  notify_on_unknown: number;
  flap_detection_on_ok: number;
  flap_detection_on_warning: number;
  flap_detection_on_critical: number;
  flap_detection_on_unknown: number;
  service_url: string;
  is_volatile: number;
  servicegroups: IdList;
  servicecommandargumentvalues: ArgumentValue[];
  serviceeventcommandargumentvalues: ArgumentValue[];
  sla_relevant: number;
}

export interface ContactFlags {
  areContactsInheritedFromServicetemplate: boolean;
  areContactsInheritedFromHost: boolean;
  areContactsInheritedFromHosttemplate: boolean;
}

/** What the edit form starts with. */
export interface ServiceEditAnswer extends ContactFlags {
  service: { Service: ServiceRecord };
  host: { Host: { id: number; name?: string; hostname?: string; hosttemplate_id?: number } };
  servicetemplate: { Servicetemplate: Template };
  hostContactsAndContactgroups: ContactSet;
  hosttemplateContactsAndContactgroups: ContactSet;
  serviceType: { title: string; icon: string; class: string; color: string };
  isSlaHost: boolean;
}

/** A template as it would serve on one host. */
export interface ServicetemplateAnswer extends ContactFlags {
  servicetemplate: { Servicetemplate: Template };
  contactsAndContactgroups: ContactSet;
}

/** What the services of one host can choose from, beside the option lists. */
export interface ServiceElements {
  existingServices: Readonly<Record<string, string>> | readonly string[];
  isSlaHost: boolean;
}

export interface ServiceCommands {
  commands: Option[];
  eventhandlerCommands: Option[];
}

/** What is left of a deleted service. */
export interface DeletedService {
  name: string;
  uuid: string;
  created: string;
  perfdataDeleted: boolean;
}

export interface DeletedServicesAnswer extends ListAnswer {
  /** Bare, or each under its own name. */
  all_services: readonly (DeletedService | { DeletedService: DeletedService })[];
}

export interface CopiedService {
  id?: number;
  name: string;
  description: string;
  command_id: number;
  active_checks_enabled: number;
  servicecommandargumentvalues: ArgumentValue[];
}

export interface ServicesCopyAnswer {
  commands: Option[];
  services: (CopiedService & { id: number; _name: string; host: { name: string } })[];
}

export interface ServiceUsedBy {
  service: { name: string };
  objects: UsingObjects;
  total: number;
}
