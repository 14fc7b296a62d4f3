import type { DowntimeDetails } from '../../monitoring/downtimes.records';
import type { ListAnswer } from '../../shared/lists';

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

export const downtimeOf = (row: DowntimeRow): DowntimeRecord => (row.DowntimeHost ?? row.DowntimeService)!;

export const mayCancel = (row: DowntimeRow): boolean => {
  const { allowEdit, isCancellable } = downtimeOf(row);
  return allowEdit && isCancellable;
};

/** A planned time or length, and the real one where it differs. */
export interface PlannedAndReal {
  planned: string;
  real: string | undefined;
}

export function downtimeTimes(downtime: DowntimeRecord): Record<'start' | 'end' | 'duration', PlannedAndReal> {
  const { actualStartTime, actualEndTime, actualDurationHuman, scheduledStartTime, scheduledEndTime, durationHuman } =
    downtime;
  const compared = (planned: string, real: string | null): PlannedAndReal => ({
    planned,
    real: real && real !== planned ? real : undefined,
  });
  return {
    start: compared(scheduledStartTime, actualStartTime),
    end: compared(scheduledEndTime, actualEndTime),
    // A length is known once both ends are
    duration: compared(durationHuman, actualStartTime && actualEndTime ? actualDurationHuman : null),
  };
}
