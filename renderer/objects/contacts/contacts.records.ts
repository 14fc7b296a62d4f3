import type { CustomVariable } from '../../shared/forms/forms.records';
import type { ListAnswer } from '../../shared/lists/lists.records';
import type { Option } from '../../shared/records';

type Flag = 0 | 1;

/** What a form edits and sends. */
export interface ContactRecord {
  id?: number;
  uuid: string;
  containers: { _ids: number[] };
  name: string;
  description: string;
  email: string;
  phone: string;
  user_id: number | null;
  host_timeperiod_id: number | null;
  service_timeperiod_id: number | null;
  host_commands: { _ids: number[] };
  service_commands: { _ids: number[] };
  host_notifications_enabled: Flag;
  service_notifications_enabled: Flag;
  host_push_notifications_enabled: Flag;
  service_push_notifications_enabled: Flag;
  notify_host_recovery: Flag;
  notify_host_down: Flag;
  notify_host_unreachable: Flag;
  notify_host_flapping: Flag;
  notify_host_downtime: Flag;
  notify_service_recovery: Flag;
  notify_service_warning: Flag;
  notify_service_critical: Flag;
  notify_service_unknown: Flag;
  notify_service_flapping: Flag;
  notify_service_downtime: Flag;
  customvariables: CustomVariable[];
}

export interface ContactRow {
  Contact: Omit<ContactRecord, 'customvariables' | 'containers'> & { id: number; allow_edit: boolean };
}

export interface ContactListAnswer extends ListAnswer {
  all_contacts: readonly ContactRow[];
  /** The server knows its users from a directory, whose people can become contacts. */
  isLdapAuth?: boolean;
}

export interface ContactEditAnswer {
  contact: { Contact: ContactRecord };
  /** The contact has to stay in these: other objects rely on it. */
  requiredContainers: number[];
  areContainersChangeable: boolean;
}

/** The commands that notify, and those of them that push messages to browsers. */
export interface NotificationCommands {
  notificationCommands: Option[];
  hostPushCommandId: number;
  servicePushCommandId: number;
}

export interface LdapUser {
  samaccountname: string;
  display_name: string;
  givenname?: string;
  sn?: string;
  email?: string;
  description?: string;
  phone?: string;
}

export interface LdapConfiguration {
  ldapConfig: { host: string; query: string; base_dn: string };
}

export interface ContactCopySource {
  Contact: Pick<ContactRecord, 'name' | 'description' | 'email' | 'phone'> & { id: number };
}
