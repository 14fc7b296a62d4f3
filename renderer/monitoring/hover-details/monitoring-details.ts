import type { AcknowledgementDetails } from '../acknowledgements/acknowledgements.records';
import type { DowntimeDetails } from '../downtimes/downtimes.records';
import { startsLate } from '../downtimes/downtimes.rules';
import { marker } from '../../shared/translation/marker';
import type { DetailsRow } from './details-panel.component';

export function downtimeRows(downtime: DowntimeDetails): DetailsRow[] {
  return [
    { label: marker('Author'), value: downtime.authorName },
    startsLate(downtime)
      ? { label: marker('Actual start time'), value: downtime.actualStartTime }
      : { label: marker('Scheduled start time'), value: downtime.scheduledStartTime },
    { label: marker('Scheduled end time'), value: downtime.scheduledEndTime },
    { label: marker('Duration'), value: downtime.durationHuman },
    { label: marker('Comment'), value: downtime.commentData },
  ];
}

export const acknowledgementRows = (acknowledgement: AcknowledgementDetails): DetailsRow[] => [
  { label: marker('Set by'), value: acknowledgement.author_name },
  { label: marker('Set at'), value: acknowledgement.entry_time },
  { label: marker('Comment'), value: acknowledgement.comment_data },
];
