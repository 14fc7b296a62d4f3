import { hostKind, ObjectKind } from '../../monitoring/states';
import { historyPeriod, type ListParameters } from '../../shared/lists';

export const acknowledgementModel = (kind: ObjectKind): string =>
  kind === hostKind ? 'AcknowledgementHosts' : 'AcknowledgementServices';

export function AcknowledgementListParams(kind: ObjectKind): ListParameters {
  const model = acknowledgementModel(kind);
  return {
    angular: true,
    scroll: true,
    sort: `${model}.entry_time`,
    page: 1,
    direction: 'desc',
    [`filter[${model}.comment_data]`]: '',
    [`filter[${model}.state][]`]: [],
    [`filter[${model}.author_name]`]: '',
    ...historyPeriod(),
  };
}
