import type { AcknowledgementDetails } from '../../monitoring/acknowledgements.records';
import { historyPeriod } from '../../monitoring/object-history/history-list';
import { hostKind, ObjectKind } from '../../monitoring/states';
import type { ListAnswer, ListParameters } from '../../shared/lists';

export interface PastAcknowledgement extends AcknowledgementDetails {
  state: number;
}

export interface AcknowledgementListAnswer extends ListAnswer {
  all_acknowledgements: readonly {
    AcknowledgedHost?: PastAcknowledgement;
    AcknowledgedService?: PastAcknowledgement;
  }[];
}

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
    ...historyPeriod(new Date()),
  };
}
