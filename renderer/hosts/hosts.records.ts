import type { UsingObjects } from '../shared/used-by/used-by.records';
import type { Option } from '../shared/records';
import type { ListAnswer } from '../shared/lists/lists.records';
import type { ObjectTypeLabel, StatusDetails } from '../monitoring/monitoring.records';
import type { ArgumentValue, CheckedObject, IdList, Template } from '../monitoring/object-form/object-form.records';

/** Bits of a host's kind. */
export enum HostTypesEnum {
  GENERIC_HOST = 1,
  EVK_HOST = 2,
  SLA_HOST = 4,
}

/** What follows a successful save of a host form. */
export enum HostSubmitType {
  HostsIndex = 'HostsIndex',
  AgentDiscovery = 'AgentDiscovery',
  CheckmkDiscovery = 'CheckmkDiscovery',
  ServiceAdd = 'ServiceAdd',
  AssignMatchingServicetemplateGroups = 'AssignMatchingServicetemplateGroups',
}

/** The tabs of a host's page; also values of its query parameter `selectedTab`. */
export enum HostBrowserTabs {
  StatusInformation = 'StatusInformation',
  DeviceInformation = 'DeviceInformation',
  Timeline = 'Timeline',
  ServiceNow = 'ServiceNow',
  Grafana = 'Grafana',
  CMDB = 'CMDB',
  SLA = 'SLA',
  IsarFlow = 'IsarFlow',
  DependencyTree = 'DependencyTree',
}

export enum HostStatesEnum {
  up = 'up',
  down = 'down',
  unreachable = 'unreachable',
}

/** A name and its address; null is the one that is asked for, or that nobody knows. */
export interface DnsNames {
  hostname: string | null;
  address: string | null;
}

/** What the edit form starts with, and what its user may change. */
export interface HostEditAnswer {
  host: { Host: HostRecord };
  hosttemplate: { Hosttemplate: Template };
  commands: Option[];
  hostType: { title: string; icon: string; class: string; color: string };
  isPrimaryContainerChangeable: boolean;
  allowSharing: boolean;
  isHostOnlyEditableDueToHostSharing: boolean;
  areContactsInheritedFromHosttemplate: boolean;
  fakeDisplayContainers: Option[];
}

export interface HostRow {
  Host: {
    id: number;
    uuid: string;
    name: string;
    /** In place of the name in some answers. */
    hostname?: string;
    address: string;
    allow_edit: boolean;
    satelliteId?: number | string;
    satelliteName?: string;
    is_satellite_host?: boolean;
    isSharedHost?: boolean;
    active_checks_enabled?: boolean | number;
    priority?: number | string;
    description?: string | null;
    notes?: string | null;
    type?: ObjectTypeLabel;
    /** The import module knows more about the host. */
    additionalInformationExists?: boolean;
  };
  Hosttemplate?: { name: string };
  Hoststatus?: StatusDetails;
  ServicestatusSummary?: { state: Record<'ok' | 'warning' | 'critical' | 'unknown', number> };
}

export interface HostListAnswer extends ListAnswer {
  all_hosts: HostRow[];
  /** The signed-in user's full name: author of commands sent from the list. */
  username?: string;
}

/** A host as its forms edit and send it. A stored one carries more, such as its id. */
export interface HostRecord extends CheckedObject {
  id?: number;
  uuid?: string;
  host_type?: number;
  hosttemplate_id: number;
  address: string;
  notify_on_down: number;
  notify_on_unreachable: number;
  flap_detection_on_up: number;
  flap_detection_on_down: number;
  flap_detection_on_unreachable: number;
  host_url: string;
  satellite_id: number;
  sla_id: number | null;
  hostgroups: IdList;
  hosts_to_containers_sharing: IdList;
  parenthosts: IdList;
  hostcommandargumentvalues: ArgumentValue[];
  prometheus_exporters: IdList;
}

export interface HostUsedBy {
  host: { name: string };
  objects: UsingObjects;
  total: number;
}

/** As the form for its further containers has it. */
export interface SharedHost {
  Host: {
    id: number;
    name: string;
    uuid: string;
    container_id: number;
    hosts_to_containers_sharing: { _ids: number[] };
  };
}

export interface HostSharingAnswer {
  host: SharedHost;
  primaryContainerPathSelect: Option[];
  sharingContainers: Option[];
}

/** The option lists of a form, by their names. */
export type HostElements = Readonly<Record<string, readonly Option[]>>;
