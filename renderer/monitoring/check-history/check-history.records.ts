import type { ListAnswer } from '../../shared/lists/lists.records';

/** One result of a check. */
export interface CheckResult {
  state: number;
  is_hardstate: boolean;
  /** Formatted by the server. */
  start_time: string;
  /** Seconds; checks only. */
  execution_time?: number;
  current_check_attempt: number;
  max_check_attempts: number;
  outputHtml: string;
  /** Services only. */
  perfdata?: string;
}

export type CheckModel = 'Hostchecks' | 'Servicechecks';

export interface CheckListAnswer extends ListAnswer {
  all_hostchecks?: readonly { Hostcheck: CheckResult }[];
  all_servicechecks?: readonly { Servicecheck: CheckResult }[];
}
