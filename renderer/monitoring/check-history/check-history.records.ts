import type { ListAnswer, ListParameters } from '../../shared/lists';
import { historyPeriod } from '../object-history/history-list';
import { hostKind, ObjectKind, serviceKind } from '../states';
import { serverNow } from '../../shared/time';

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

export const checkModel = (kind: ObjectKind): CheckModel => (kind === hostKind ? 'Hostchecks' : 'Servicechecks');

export interface CheckListAnswer extends ListAnswer {
  all_hostchecks?: readonly { Hostcheck: CheckResult }[];
  all_servicechecks?: readonly { Servicecheck: CheckResult }[];
}

export const checkResultsOf = ({ all_hostchecks, all_servicechecks }: CheckListAnswer): CheckResult[] => [
  ...(all_hostchecks ?? []).map(({ Hostcheck }) => Hostcheck),
  ...(all_servicechecks ?? []).map(({ Servicecheck }) => Servicecheck),
];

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
    ...historyPeriod(serverNow()),
  };
}

export const HostcheckListParams = (): ListParameters => checkListParameters(hostKind);
export const ServicecheckListParams = (): ListParameters => checkListParameters(serviceKind);
