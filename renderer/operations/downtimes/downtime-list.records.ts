import type { DowntimeDetails } from '../../monitoring/downtimes/downtimes.records';
import type { ListAnswer } from '../../shared/lists/lists.records';

export interface DowntimeRecord extends DowntimeDetails {
  internalDowntimeId: number;
  entryTime: string;
  actualEndTime: string | null;
  actualDurationHuman: string | null;
  wasCancelled: boolean;
  wasStarted: boolean;
  isRunning: boolean;
  isExpired: boolean;
  allowEdit: boolean;
  isCancellable: boolean;
}

export interface DowntimeRow {
  DowntimeHost?: DowntimeRecord;
  DowntimeService?: DowntimeRecord;
  Host: { id: number; hostname?: string; name?: string };
  Service?: { id: number; servicename: string };
}

export interface DowntimeListAnswer extends ListAnswer {
  all_host_downtimes?: readonly DowntimeRow[];
  all_service_downtimes?: readonly DowntimeRow[];
}

/** A planned time or length, and the real one where it differs. */
export interface PlannedAndReal {
  planned: string;
  real: string | undefined;
}
