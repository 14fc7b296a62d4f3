import type { PermissionPath } from '../../shared/permissions/check-permission';
import { marker } from '../../shared/translation/marker';

export interface SettingField {
  /** "switch" and "box" are flags: one that turns something on, and one of several states beside each other. */
  control:
    | 'text'
    | 'lines'
    | 'number'
    | 'select'
    | 'choices'
    | 'interval'
    | 'attempts'
    | 'priority'
    | 'tags'
    | 'switch'
    | 'box';
  label: string;
  required?: boolean;
  help?: string;
  /** The name of a select's options. */
  options?: string;
  /** What stands for "nothing": such a select can be cleared. */
  empty?: 0 | null;
  /** The label leads to the chosen object. */
  link?: { route: string; permission: PermissionPath };
}

const linkTo = (controller: string): SettingField['link'] => ({
  route: `/${controller}/edit`,
  permission: `${controller}.edit`,
});

const box = (label: string): SettingField => ({ control: 'box', label });
const onOff = (label: string, help?: string): SettingField => ({ control: 'switch', label, help });

/** How each setting of hosts and services is edited, whatever form it stands in. */
export const settingFields = {
  name: { control: 'text', label: marker('Name'), required: true },
  address: { control: 'text', label: marker('Host address'), required: true },
  description: { control: 'text', label: marker('Description') },
  tags: { control: 'tags', label: marker('Tags') },
  priority: { control: 'priority', label: marker('Priority') },
  notes: { control: 'lines', label: marker('Notes') },
  host_url: {
    control: 'text',
    label: marker('Host URL'),
    help: marker('A page about this host, such as its own web interface.'),
  },
  service_url: { control: 'text', label: marker('Service URL'), help: marker('A page about this service.') },

  container_id: {
    control: 'select',
    label: marker('Container'),
    required: true,
    options: 'containers',
  },
  hosttemplate_id: {
    control: 'select',
    label: marker('Host template'),
    required: true,
    options: 'hosttemplates',
    link: linkTo('hosttemplates'),
  },
  servicetemplate_id: {
    control: 'select',
    label: marker('Service template'),
    required: true,
    options: 'servicetemplates',
    link: linkTo('servicetemplates'),
  },
  hosts_to_containers_sharing: {
    control: 'choices',
    label: marker('Shared containers'),
    options: 'sharingContainers',
  },
  hostgroups: { control: 'choices', label: marker('Host groups'), options: 'hostgroups' },
  servicegroups: { control: 'choices', label: marker('Service groups'), options: 'servicegroups' },
  satellite_id: {
    control: 'select',
    label: marker('Satellite'),
    options: 'satellites',
    link: { route: '/distribute_module/satellites/edit', permission: 'DistributeModule.satellites.edit' },
  },

  active_checks_enabled: onOff(marker('Enable active checks')),
  freshness_checks_enabled: onOff(
    marker('Enable freshness checks'),
    marker('Runs the check command when no passive result has come in time.'),
  ),
  freshness_threshold: { control: 'interval', label: marker('Freshness threshold'), required: true },
  command_id: {
    control: 'select',
    label: marker('Check command'),
    required: true,
    options: 'commands',
    link: linkTo('commands'),
  },
  check_period_id: {
    control: 'select',
    label: marker('Check period'),
    required: true,
    options: 'checkperiods',
    link: linkTo('timeperiods'),
  },
  max_check_attempts: {
    control: 'attempts',
    label: marker('Max. number of check attempts'),
    required: true,
    help: marker('So many failed checks in a row make a problem certain.'),
  },
  check_interval: { control: 'interval', label: marker('Check interval'), required: true },
  retry_interval: {
    control: 'interval',
    label: marker('Retry interval'),
    required: true,
    help: marker('Between the checks that make a new state certain.'),
  },

  notifications_enabled: onOff(marker('Enable notifications')),
  notify_period_id: {
    control: 'select',
    label: marker('Notification period'),
    required: true,
    options: 'timeperiods',
    link: linkTo('timeperiods'),
  },
  notification_interval: { control: 'interval', label: marker('Notification interval'), required: true },
  first_notification_delay: { control: 'number', label: marker('Delay of the first notification in seconds') },
  notify_on_recovery: box(marker('Recovery')),
  notify_on_down: box(marker('Down')),
  notify_on_unreachable: box(marker('Unreachable')),
  notify_on_warning: box(marker('Warning')),
  notify_on_critical: box(marker('Critical')),
  notify_on_unknown: box(marker('Unknown')),
  notify_on_flapping: box(marker('Flapping')),
  notify_on_downtime: box(marker('Downtime')),
  contacts: { control: 'choices', label: marker('Contacts'), options: 'contacts' },
  contactgroups: { control: 'choices', label: marker('Contact groups'), options: 'contactgroups' },

  flap_detection_enabled: onOff(
    marker('Enable flap detection'),
    marker('Notices states that change all the time, and keeps quiet about them.'),
  ),
  flap_detection_on_up: box(marker('Recovery')),
  flap_detection_on_down: box(marker('Down')),
  flap_detection_on_unreachable: box(marker('Unreachable')),
  flap_detection_on_ok: box(marker('Recovery')),
  flap_detection_on_warning: box(marker('Warning')),
  flap_detection_on_critical: box(marker('Critical')),
  flap_detection_on_unknown: box(marker('Unknown')),
  low_flap_threshold: { control: 'number', label: marker('Low flap threshold') },
  high_flap_threshold: { control: 'number', label: marker('High flap threshold') },

  event_handler_enabled: onOff(marker('Enable event handler')),
  eventhandler_command_id: {
    control: 'select',
    label: marker('Event handler'),
    options: 'eventhandlerCommands',
    empty: 0,
    link: linkTo('commands'),
  },
  passive_checks_enabled: onOff(marker('Accept passive check results')),
  process_performance_data: onOff(marker('Keep performance data')),
  is_volatile: onOff(marker('Volatile'), marker('Notifies on every failed check, not only when the state changes.')),
  retain_status_information: onOff(marker('Keep the state over restarts')),
  retain_nonstatus_information: onOff(marker('Keep changed settings over restarts')),

  sla_relevant: onOff(marker('SLA relevant')),
  prometheus_exporters: {
    control: 'choices',
    label: marker('Exporters'),
    options: 'exporters',
  },
  sla_id: {
    control: 'select',
    label: marker('Service class'),
    options: 'slas',
    empty: null,
    help: marker('You can define service levels for this host.'),
    link: { route: '/sla_module/slas/edit', permission: 'SLAModule.slas.edit' },
  },
} as const satisfies Record<string, SettingField>;

export type SettingName = keyof typeof settingFields;
