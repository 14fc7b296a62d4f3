import type { StatusDetails } from '../monitoring.records';

export interface StateCounts {
  total: number;
  /** By state number. */
  state: readonly number[];
}

/** The state of a host or service, as summaries tell it. */
export interface SummaryStatus extends StatusDetails {
  humanState: string;
  isInMonitoring: boolean;
  perfdata?: string;
  current_check_attempt?: number;
  max_check_attempts?: number;
}
