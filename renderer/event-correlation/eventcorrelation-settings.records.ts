import type { ConnectionLine } from './eventcorrelations.records';

/** The module's switches, one bit each in `configuration_option`. */
export enum EvcConfigurationOptions {
  EVC_CONSIDER_STATETYPE = 1,
  EVC_CONSIDER_STATE_COUNT = 2,
  EVC_REFLECT_CRITICAL_STATE = 4,
  EVC_SHOW_INFO_FOR_DISABLED_SERVICES = 8,
  EVC_ANIMATE_CONNECTIONS = 16,
}

export type EvcOptionName = keyof typeof EvcConfigurationOptions;

export interface EventcorrelationSetting {
  configuration_option: number;
  monitoring_system: string;
  /** -1: its actual state. */
  status_downtime_service: number;
  status_disabled_service: number;
  connection_line: ConnectionLine;
  subject_length_limit: number | null;
}
