/** Numbers by state. The ids behind them stand under `hostIds` or `serviceIds`, by state as well. */
export interface StateCounts {
  readonly [state: number]: number;
  hostIds?: Readonly<Record<number, readonly number[]>>;
  serviceIds?: Readonly<Record<number, readonly number[]>>;
  /** Of all unhandled services. */
  totalServiceIds?: readonly number[];
}

export interface TagSummary {
  cumulative_state: number;
  total: number;
  state: StateCounts;
  acknowledged: StateCounts;
  in_downtime: StateCounts;
  not_handled: StateCounts;
}

export interface AffectedObject {
  id: number;
  name: string;
  current_state: number;
  hostpriority?: number;
  servicepriority?: number;
}

/** The changes to one state within one minute: the hour (ISO 8601), the minute in it, and their number. */
export interface StatusEventPoint {
  0: string;
  1: number;
  2: number;
  /** Some servers name them by their ids alone. */
  statusDetails?: readonly (AffectedObject | number)[] | null;
}

/** By the names of the states. */
export type StatusBuckets = { min: number; max: number } & Readonly<
  Partial<
    Record<'up' | 'down' | 'unreachable' | 'ok' | 'warning' | 'critical' | 'unknown', readonly StatusEventPoint[]>
  >
>;

/** The present and the last 24 hours of a selection of hosts or services. */
export interface OperationsSummary {
  total: number;
  state: StateCounts;
  in_downtime: StateCounts;
  acknowledged: StateCounts;
  not_handled: StateCounts;
  failed: { count: number };
  recovered: { count: number };
  /** Unix seconds. */
  from: number;
  to: number;
  userTimezone: string;
  buckets: StatusBuckets;
  tagsOverview?: Readonly<Record<string, TagSummary>>;
}

interface Tagged {
  /** Joined by commas. */
  keywords: string;
  not_keywords: string;
}

/** What the widget's server keeps. It may hold more, which is sent back as it came. */
export interface OperationsSummaryConfig {
  Host: Tagged & { name?: string; name_regex?: boolean };
  Service?: Tagged & { servicename?: string; servicename_regex?: boolean };
  Hostgroup: Tagged & { _ids: number[] };
  Servicegroup?: Tagged & { _ids: number[] };
  Container: { _ids: number[] };
  hostpriority?: (string | number)[];
  servicepriority?: (string | number)[];
  /** Seconds; 0 is never. */
  refresh_key: number;
}

export interface OperationsSummaryAnswer {
  config: OperationsSummaryConfig;
  hoststatusSummary?: OperationsSummary;
  servicestatusSummary?: OperationsSummary;
}
