import type { CheckResult } from '../../monitoring/check-history/check-history.records';
import type { ListAnswer } from '../../shared/lists/lists.records';

/** A change of state. */
export type StateChange = Omit<CheckResult, 'start_time'> & { state_time: string };

export interface StatehistoryAnswer extends ListAnswer {
  all_statehistories: readonly { StatehistoryHost?: StateChange; StatehistoryService?: StateChange }[];
}
