import type { CheckResult } from '../../monitoring/check-history/check-history.records';
import { historyPeriod } from '../../monitoring/object-history/history-list';
import { hostKind, ObjectKind } from '../../monitoring/states';
import type { ListAnswer, ListParameters } from '../../shared/lists';
import { serverNow } from '../../shared/time';

/** A change of state. */
export type StateChange = Omit<CheckResult, 'start_time'> & { state_time: string };

export interface StatehistoryAnswer extends ListAnswer {
  all_statehistories: readonly { StatehistoryHost?: StateChange; StatehistoryService?: StateChange }[];
}

export const statehistoryModel = (kind: ObjectKind): string =>
  kind === hostKind ? 'StatehistoryHosts' : 'StatehistoryServices';

export function StatehistoryListParams(kind: ObjectKind): ListParameters {
  const model = statehistoryModel(kind);
  return {
    angular: true,
    scroll: true,
    sort: `${model}.state_time`,
    page: 1,
    direction: 'desc',
    [`filter[${model}.output]`]: '',
    [`filter[${model}.state][]`]: [],
    [`filter[${model}.state_type]`]: '',
    ...historyPeriod(serverNow()),
  };
}
