import type { ListAnswer } from '../../shared/lists/lists.records';

/** A stretch of one weekday. */
export interface TimeperiodRange {
  id?: number;
  /** "1" is Monday, as the options of selects have it. */
  day: string;
  start: string;
  end: string;
}

/** What a form edits and sends. */
export interface TimeperiodRecord {
  id?: number;
  uuid?: string;
  container_id: number;
  calendar_id: number | null;
  name: string;
  description: string;
  timeperiod_timeranges: TimeperiodRange[];
}

/** The server's numbers of the days become texts in the service. */
export type StoredTimeperiod = Omit<TimeperiodRecord, 'timeperiod_timeranges'> & {
  timeperiod_timeranges: readonly (Omit<TimeperiodRange, 'day'> & { day: number | string })[];
};

export interface TimeperiodListAnswer extends ListAnswer {
  all_timeperiods: readonly { Timeperiod: { id: number; name: string; description: string; allow_edit: boolean } }[];
}
