import type { StateCounts } from '../monitoring/state-summary/state-summary.records';

/** The module's settings. Numbers may come as texts. */
export interface OpenstreetmapSetting {
  id: number;
  /** With the places {z}, {x} and {y}. */
  server_url: string;
  /** Seconds; below 15 nothing is loaded again. */
  reload_interval: number;
  /** 1 up and ok, 2 warning, 4 down and critical, 8 unreachable and unknown. */
  state_filter: number;
  hide_empty_locations: number;
  hide_not_monitored_locations: number;
  highlight_down_ack: number;
}

/** Each state's bit of `state_filter`, or 0. */
export type StateBits = Record<'up_ok' | 'warning' | 'down_critical' | 'unreachable_unknown', number>;

/** A server that has never been told any has none. */
export type StoredOpenstreetmapSetting = Partial<OpenstreetmapSetting> | null;

export interface SentOpenstreetmapSetting extends OpenstreetmapSetting {
  filter: StateBits;
}

/** Latitude and longitude. */
export type Coordinates = readonly [number, number];

export interface Location {
  id: number;
  latitude: number | string;
  longitude: number | string;
  /** -1 not monitored, 0 up or ok, 1 warning, 2 down or critical, 3 unreachable or unknown. */
  colorcode: number;
  container: { id: number; name: string };
}

export interface OpenstreetmapAnswer {
  locations: readonly Location[];
  /** What the view has to hold. */
  locationPoints: readonly Coordinates[];
  emptyLocations: readonly { id: number; container: { name: string } }[];
}

export interface LocationSummary {
  Location: { name: string; noObjectsInMonitoring: boolean; Locations: { id: number } };
  HostSummary: StateCounts;
  ServiceSummary: StateCounts;
  HostIdsGroupByState: readonly (readonly number[])[];
  ServiceIdsGroupByState: readonly (readonly number[])[];
  CumulatedHumanState: string;
}

export interface LocationSummaryAnswer {
  summary: Readonly<Record<string, LocationSummary>>;
}
