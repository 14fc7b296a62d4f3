import type { AcknowledgementDetails } from '../../monitoring/acknowledgements/acknowledgements.records';
import type { ListAnswer } from '../../shared/lists/lists.records';

export interface PastAcknowledgement extends AcknowledgementDetails {
  state: number;
}

export interface AcknowledgementListAnswer extends ListAnswer {
  all_acknowledgements: readonly {
    AcknowledgedHost?: PastAcknowledgement;
    AcknowledgedService?: PastAcknowledgement;
  }[];
}
