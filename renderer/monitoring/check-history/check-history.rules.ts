import { historyPeriod, type ListParameters } from '../../shared/lists';
import { valuesOf } from '../../shared/records';
import { hostKind, ObjectKind, serviceKind } from '../states';
import type { CheckResult, CheckModel, CheckListAnswer } from './check-history.records';

export const checkModel = (kind: ObjectKind): CheckModel => (kind === hostKind ? 'Hostchecks' : 'Servicechecks');

export const checkResultsOf = ({ all_hostchecks, all_servicechecks }: CheckListAnswer): CheckResult[] =>
  all_hostchecks
    ? valuesOf(all_hostchecks).map(({ Hostcheck }) => Hostcheck)
    : valuesOf(all_servicechecks).map(({ Servicecheck }) => Servicecheck);

function checkListParameters(kind: ObjectKind): ListParameters {
  const model = checkModel(kind);
  return {
    angular: true,
    scroll: true,
    sort: `${model}.start_time`,
    page: 1,
    direction: 'desc',
    [`filter[${model}.output]`]: '',
    [`filter[${model}.state][]`]: [],
    [`filter[${model}.state_type]`]: '',
    ...historyPeriod(),
  };
}

export const HostcheckListParams = (): ListParameters => checkListParameters(hostKind);

export const ServicecheckListParams = (): ListParameters => checkListParameters(serviceKind);
