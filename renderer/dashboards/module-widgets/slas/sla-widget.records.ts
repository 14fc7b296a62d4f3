import type { ListOrRecord } from '../../../shared/records';

export interface SlaWidgetConfig {
  Sla: { id: number | null };
}

/** How many hosts or services have a result, and which ones. */
export interface ResultGroup {
  count: number;
  ids: readonly number[];
  percentage?: number | string;
}

export type ResultGroups = Record<'failed' | 'warning' | 'passed' | 'not_calculated', ResultGroup>;

export interface SlaOverview {
  hosts: ResultGroups & { totalHosts: number };
  services: ResultGroups & { totalServices: number };
}

interface NamedSla<Overview> {
  name: string;
  description: string | null;
  hostsAndServicesOverview?: Overview;
}

export interface SlaWidgetAnswer {
  config: SlaWidgetConfig;
  sla?: NamedSla<SlaOverview> | null;
}

type PassedOrFailed = Record<'passed' | 'failed', ResultGroup>;

export interface SlaOfContainer {
  container: { full_path: string };
  hosts: PassedOrFailed;
  services: PassedOrFailed;
}

export interface SlaSummaryAnswer {
  config: SlaWidgetConfig;
  sla?:
    | (NamedSla<ListOrRecord<SlaOfContainer>> & {
        hostsCount: number;
        servicesCount: number;
      })
    | null;
}

export interface SlaCalendarDay {
  day: number;
  weekday: number;
  timestamp?: number | string;
}

export interface SlaCalendarAnswer {
  config: SlaWidgetConfig;
  sla?: NamedSla<never> | null;
  dateDetails?: {
    dayNumber: number | string;
    monthName?: string;
    weekday: string;
    yesterday_timestamp: number | string;
    weekdayNames?: string[];
    days: readonly (readonly SlaCalendarDay[])[];
  };
  slaStatusLog?: Readonly<Record<string, { class: string; lowestValue: number | string }>>;
}

/** One of many agreements. */
export interface SlaEntry {
  fulfill: boolean;
  status_percent: number | null;
  slaDetails: {
    id: number;
    name: string;
    status_log?: Readonly<Record<string, number | null>>;
    minimal_availability: number | null;
    warning_threshold?: number | string | null;
  };
  hostsAndServicesOverview?: SlaOverview;
  human_last_updated?: string;
}

export interface SlasSummaryConfig {
  Slas: { name: string; description: string };
}

export interface SlasSummaryAnswer {
  config: SlasSummaryConfig;
  slas: ListOrRecord<SlaEntry>;
}
