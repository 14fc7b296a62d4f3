import type { AcknowledgementDetails } from '../../monitoring/acknowledgements.records';
import type { DowntimeDetails } from '../../monitoring/downtimes.records';
import { marker } from '../translation/marker';
import type { DetailsRow } from './details-panel.component';

export function downtimeRows(downtime: DowntimeDetails): DetailsRow[] {
  const { actualStartTime, scheduledStartTime } = downtime;
  const startedLate = !!actualStartTime && actualStartTime !== scheduledStartTime;
  return [
    { label: marker('Author'), value: downtime.authorName },
    startedLate
      ? { label: marker('Actual start time'), value: actualStartTime }
      : { label: marker('Scheduled start time'), value: scheduledStartTime },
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
