import { ObjectTypesEnum } from '../../shared/records';
import type { ArgumentValue, CheckedObject, IdList, Inheritance } from '../../monitoring/object-form';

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

export const getDefaultPost = (hostId: number): ServiceRecord => ({
  host_id: hostId,
  servicetemplate_id: 0,
  name: '',
  description: '',
  command_id: 0,
  eventhandler_command_id: 0,
  check_interval: 60,
  retry_interval: 60,
  max_check_attempts: 3,
  first_notification_delay: 0,
  notification_interval: 7200,
  notify_on_recovery: 1,
  notify_on_warning: 1,
  notify_on_critical: 1,
  notify_on_unknown: 1,
  notify_on_flapping: 0,
  notify_on_downtime: 0,
  flap_detection_enabled: 0,
  flap_detection_on_ok: 0,
  flap_detection_on_warning: 0,
  flap_detection_on_critical: 0,
  flap_detection_on_unknown: 0,
  low_flap_threshold: 0,
  high_flap_threshold: 0,
  process_performance_data: 1,
  freshness_threshold: 3600,
  passive_checks_enabled: 1,
  event_handler_enabled: 0,
  active_checks_enabled: 1,
  retain_status_information: 0,
  retain_nonstatus_information: 0,
  notifications_enabled: 1,
  notes: '',
  priority: 1,
  check_period_id: 0,
  notify_period_id: 0,
  tags: '',
  container_id: 0,
  service_url: '',
  is_volatile: 0,
  freshness_checks_enabled: 0,
  contacts: { _ids: [] },
  contactgroups: { _ids: [] },
  servicegroups: { _ids: [] },
  customvariables: [],
  servicecommandargumentvalues: [],
  serviceeventcommandargumentvalues: [],
  sla_relevant: 1,
});

/** What a service takes from its template. */
export const serviceInheritance: Inheritance = {
  settings: [
    'name',
    'description',
    'servicetemplate_id',
    'command_id',
    'eventhandler_command_id',
    'check_interval',
    'retry_interval',
    'max_check_attempts',
    'first_notification_delay',
    'notification_interval',
    'notify_on_recovery',
    'notify_on_warning',
    'notify_on_critical',
    'notify_on_unknown',
    'notify_on_flapping',
    'notify_on_downtime',
    'flap_detection_enabled',
    'flap_detection_on_ok',
    'flap_detection_on_warning',
    'flap_detection_on_critical',
    'flap_detection_on_unknown',
    'low_flap_threshold',
    'high_flap_threshold',
    'process_performance_data',
    'freshness_checks_enabled',
    'freshness_threshold',
    'passive_checks_enabled',
    'event_handler_enabled',
    'active_checks_enabled',
    'retain_status_information',
    'retain_nonstatus_information',
    'notifications_enabled',
    'notes',
    'priority',
    'check_period_id',
    'notify_period_id',
    'tags',
    'service_url',
    'is_volatile',
    'sla_relevant',
  ],
  lists: ['servicegroups', 'contacts', 'contactgroups'],
  argumentLists: {
    servicecommandargumentvalues: 'servicetemplatecommandargumentvalues',
    serviceeventcommandargumentvalues: 'servicetemplateeventcommandargumentvalues',
  },
  variableType: ObjectTypesEnum.SERVICETEMPLATE,
};
