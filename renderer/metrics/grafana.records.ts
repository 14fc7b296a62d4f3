/** The keys of a range and a refresh interval. */
export interface GrafanaTime {
  timerange: string;
  autorefresh: string;
}
