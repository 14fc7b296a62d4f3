import type { ContactRecord } from '../../../renderer/objects/contacts/contacts.records';

export interface Identified {
  id: number;
}

/** How the server writes links to several other objects. */
export interface Ids {
  _ids: number[];
}

export interface CustomVariable {
  name: string;
  value: string;
  password: 0 | 1;
  objecttype_id: number;
}

export interface CommandArgument extends Identified {
  name: string;
  human_name: string;
}

export interface ArgumentValue {
  commandargument_id: number;
  value: string;
}

export interface Container extends Identified {
  name: string;
  parent_id: number | null;
  containertype_id: number;
}

export interface Command extends Identified {
  name: string;
  command_line: string;
  /** 1 service check, 2 host check, 3 notification, 4 event handler */
  command_type: number;
  uuid: string;
  description: string;
  commandarguments: CommandArgument[];
}

export interface Timeperiod extends Identified {
  name: string;
  description: string;
  container_id: number;
  uuid: string;
  calendar_id: number;
  timeperiod_timeranges: { id: number; day: number; start: string; end: string }[];
}

export type Contact = ContactRecord & Identified;

/** Contact groups, host groups and service groups carry their name in a container of their own. */
export interface Group extends Identified {
  uuid: string;
  description: string;
  container_id: number;
  container: Container;
  [setting: string]: unknown;
}

export interface User extends Identified {
  firstname: string;
  lastname: string;
  email: string;
  company: string;
  position: string;
  phone: string;
  timezone: string;
  i18n: string;
  dateformat: string;
  image: string;
  usergroup_id: number;
  showstatsinmenu: 0 | 1;
  is_active: 0 | 1;
  /** May change what lies in these containers and below. */
  containers: Ids;
}

export interface Satellite extends Identified {
  name: string;
  description: string;
  address: string;
  container_id: number;
  timezone: string;
  sync_method: 'ssh' | 'https_pull' | 'https_push';
}

/** The settings that a host or service takes from its template unless it has its own. */
export interface CheckSettings {
  description: string;
  command_id: number;
  eventhandler_command_id: number;
  check_interval: number;
  retry_interval: number;
  max_check_attempts: number;
  notification_interval: number;
  notifications_enabled: number;
  active_checks_enabled: number;
  priority: number;
  check_period_id: number;
  notify_period_id: number;
  tags: string;
  notes: string;
  contacts: Ids;
  contactgroups: Ids;
  customvariables: CustomVariable[];
  [setting: string]: unknown;
}

export interface Template extends Identified {
  uuid: string;
  name: string;
  template_name: string;
  container_id: number;
  settings: CheckSettings;
  [setting: string]: unknown;
}

interface Monitored extends Identified {
  uuid: string;
  container_id: number;
  /** What differs from the template. */
  own: Partial<CheckSettings>;
  disabled: boolean;
  /** False until the next export of the configuration has brought it to the monitoring core. */
  monitored: boolean;
}

export interface Host extends Monitored {
  name: string;
  address: string;
  hosttemplate_id: number;
  satellite_id: number;
  host_type: number;
  parenthosts: Ids;
  hostgroups: Ids;
  hosts_to_containers_sharing: Ids;
}

export interface Service extends Monitored {
  host_id: number;
  name: string;
  servicetemplate_id: number;
  service_type: number;
  servicegroups: Ids;
}
