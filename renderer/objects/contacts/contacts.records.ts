import type { CustomVariable } from '../../shared/forms';
import type { ListAnswer, ListParameters } from '../../shared/lists';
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

export const freshContact = (): ContactRecord => ({
  uuid: '',
  containers: { _ids: [] },
  name: '',
  description: '',
  email: '',
  phone: '',
  user_id: null,
  host_timeperiod_id: null,
  service_timeperiod_id: null,
  host_commands: { _ids: [] },
  service_commands: { _ids: [] },
  host_notifications_enabled: 1,
  service_notifications_enabled: 1,
  host_push_notifications_enabled: 0,
  service_push_notifications_enabled: 0,
  notify_host_recovery: 1,
  notify_host_down: 1,
  notify_host_unreachable: 1,
  notify_host_flapping: 0,
  notify_host_downtime: 0,
  notify_service_recovery: 1,
  notify_service_warning: 1,
  notify_service_critical: 1,
  notify_service_unknown: 1,
  notify_service_flapping: 0,
  notify_service_downtime: 0,
  customvariables: [],
});

export interface ContactRow {
  Contact: Omit<ContactRecord, 'customvariables' | 'containers'> & { id: number; allow_edit: boolean };
}

export interface ContactListAnswer extends ListAnswer {
  all_contacts: readonly ContactRow[];
  /** The server knows its users from a directory, whose people can become contacts. */
  isLdapAuth?: boolean;
}

export const ContactListParams = (): ListParameters => ({
  angular: true,
  scroll: true,
  sort: 'Contacts.name',
  page: 1,
  direction: 'asc',
  'filter[Contacts.id][]': [],
  'filter[Contacts.name]': '',
  'filter[Contacts.email]': '',
  'filter[Contacts.phone]': '',
});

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
