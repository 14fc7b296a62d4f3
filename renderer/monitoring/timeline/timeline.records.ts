export interface TimelineItem {
  /** The id of its row. */
  group: number;
  start: string;
  end: string;
  className: string;
  content: string;
  [further: string]: unknown;
}

export interface TimelineGroup {
  id: number;
  content: string;
  [further: string]: unknown;
}

/** What happened to a host in a period. */
export interface HostTimeline {
  /** The loaded period in Unix seconds. */
  start: number;
  end: number;
  groups: TimelineGroup[];
  statehistory: TimelineItem[];
  downtimes: TimelineItem[];
  notifications: TimelineItem[];
  acknowledgements: TimelineItem[];
  timeranges: TimelineItem[];
}

/** The same for a service; `statehistory` is then that of its host. */
export interface ServiceTimeline extends HostTimeline {
  servicestatehistory: TimelineItem[];
}
