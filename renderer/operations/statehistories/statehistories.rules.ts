import { hostKind, ObjectKind } from '../../monitoring/states';
import { historyPeriod, type ListParameters } from '../../shared/lists';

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
    ...historyPeriod(),
  };
}
