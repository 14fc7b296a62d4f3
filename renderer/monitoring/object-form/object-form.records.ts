import type { CustomVariable } from '../../shared/forms/forms.records';

export interface IdList {
  _ids: number[];
}

/** The value for one argument of a command; `name` is its place in the command line, such as "$ARG1$". */
export interface ArgumentValue {
  commandargument_id: number;
  value: string;
  commandargument: { name: string; human_name: string };
}

/** What the records of hosts and of services have in common. Flags are 0 and 1, intervals seconds, 0 is no id. */
export interface CheckedObject {
  name: string;
  description: string;
  command_id: number;
  eventhandler_command_id: number;
  check_interval: number;
  retry_interval: number;
  max_check_attempts: number;
  first_notification_delay: number;
  notification_interval: number;
  notify_on_recovery: number;
  notify_on_flapping: number;
  notify_on_downtime: number;
  flap_detection_enabled: number;
  low_flap_threshold: number;
  high_flap_threshold: number;
  process_performance_data: number;
  freshness_checks_enabled: number;
  freshness_threshold: number;
  passive_checks_enabled: number;
  event_handler_enabled: number;
  active_checks_enabled: number;
  retain_status_information: number;
  retain_nonstatus_information: number;
  notifications_enabled: number;
  notes: string;
  priority: number;
  check_period_id: number;
  notify_period_id: number;
  /** Joined by commas. Null stays until the save: an empty text would differ from a template without tags. */
  tags: string | null;
  container_id: number;
  contacts: IdList;
  contactgroups: IdList;
  customvariables: CustomVariable[];
}

/** A template as the server sends it. It may lack any of the settings. */
export type Template = Readonly<Record<string, unknown>>;

export interface ContactSet {
  contacts: IdList;
  contactgroups: IdList;
}
