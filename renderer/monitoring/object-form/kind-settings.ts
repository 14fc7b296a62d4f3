import type { ObjectKind } from '../states';
import type { SettingName } from './setting-fields';

interface KindSettings {
  notifyOn: readonly SettingName[];
  flapDetectionOn: readonly SettingName[];
  url: SettingName;
  /** What is seldom changed: it stands folded up at the end. */
  seldom: readonly SettingName[];
}

const seldom = [
  'first_notification_delay',
  'low_flap_threshold',
  'high_flap_threshold',
  'passive_checks_enabled',
  'process_performance_data',
  'retain_status_information',
  'retain_nonstatus_information',
] as const;

/** The settings in which the forms of hosts and services differ. */
export const kindSettings: Readonly<Record<ObjectKind['name'], KindSettings>> = {
  host: {
    notifyOn: [
      'notify_on_recovery',
      'notify_on_down',
      'notify_on_unreachable',
      'notify_on_flapping',
      'notify_on_downtime',
    ],
    flapDetectionOn: ['flap_detection_on_up', 'flap_detection_on_down', 'flap_detection_on_unreachable'],
    url: 'host_url',
    seldom,
  },
  service: {
    notifyOn: [
      'notify_on_recovery',
      'notify_on_warning',
      'notify_on_critical',
      'notify_on_unknown',
      'notify_on_flapping',
      'notify_on_downtime',
    ],
    flapDetectionOn: [
      'flap_detection_on_ok',
      'flap_detection_on_warning',
      'flap_detection_on_critical',
      'flap_detection_on_unknown',
    ],
    url: 'service_url',
    seldom: [...seldom, 'is_volatile'],
  },
};
