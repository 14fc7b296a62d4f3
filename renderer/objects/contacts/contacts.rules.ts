import type { ListParameters } from '../../shared/lists';
import type { ContactRecord } from './contacts.records';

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
