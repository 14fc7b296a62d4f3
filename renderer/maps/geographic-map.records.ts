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

export interface OpenstreetmapAnswer {
  locations: readonly {
    id: number;
    latitude: number | string;
    longitude: number | string;
    /** -1 not monitored, 0 without objects, 1 up to 4 the states. */
    colorcode: number;
    container: { id: number; name: string };
  }[];
  /** Latitude and longitude. */
  locationPoints: readonly (readonly [number, number])[];
  emptyLocations: readonly { id: number; container: { name: string } }[];
}

interface Summary {
  total: number;
  state: readonly number[];
}

export interface LocationSummary {
  Location: { name: string; noObjectsInMonitoring: boolean; Locations: { id: number } };
  HostSummary: Summary;
  ServiceSummary: Summary;
  HostIdsGroupByState: readonly (readonly number[])[];
  ServiceIdsGroupByState: readonly (readonly number[])[];
  CumulatedHumanState: string;
}

export interface LocationSummaryAnswer {
  summary: Readonly<Record<string, LocationSummary>>;
}
