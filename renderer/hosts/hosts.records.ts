import type { Option } from '../shared/records';
import type { ListAnswer, ListParameters } from '../shared/lists';
import type { MassActionItem } from '../shared/mass-actions';
import { hostKind } from '../monitoring/states';
import { ObjectTypeLabel, StatusDetails, unhandledClass } from '../monitoring/status-lists/status-row';
import type { Template } from '../monitoring/object-form/take-over';
import type { HostRecord } from './host-form/host-record';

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

const namedList = (): ListParameters => ({
  angular: true,
  scroll: true,
  sort: 'Hosts.name',
  page: 1,
  direction: 'asc',
  'filter[Hosts.name]': '',
  'filter[Hosts.name_regex]': false,
  'filter[Hosts.description]': '',
  'filter[Hosts.address]': '',
  'filter[Hosts.address_regex]': false,
  'filter[Hosts.satellite_id][]': [],
});

export const HostListParams = {
  index: (): ListParameters => ({
    angular: true,
    scroll: true,
    sort: 'Hoststatus.current_state',
    page: 1,
    direction: 'desc',
  }),
  notMonitored: namedList,
  disabled: namedList,
};

/** What lists have to know of their rows of hosts. */
export const hostRows = {
  controller: 'hosts',
  rows: ({ all_hosts }: HostListAnswer): readonly HostRow[] => all_hosts,
  mayEdit: ({ Host }: HostRow): boolean => Host.allow_edit,
  item: ({ Host }: HostRow): MassActionItem => ({ id: Host.id, displayName: Host.name }),
};

export const hostStatusRows = {
  ...hostRows,
  rowClass: ({ Hoststatus }: HostRow): string => unhandledClass(hostKind, Hoststatus),
};
