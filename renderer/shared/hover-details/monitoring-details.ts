import type { AcknowledgementDetails } from '../../monitoring/acknowledgements.records';
import type { DowntimeDetails } from '../../monitoring/downtimes.records';
import type { DetailsRow } from './details-panel.component';

export function downtimeRows(downtime: DowntimeDetails): DetailsRow[] {
  const { actualStartTime, scheduledStartTime } = downtime;
  const startedLate = !!actualStartTime && actualStartTime !== scheduledStartTime;
  return [
    { label: 'Author', value: downtime.authorName },
    startedLate
      ? { label: 'Actual start time', value: actualStartTime }
      : { label: 'Scheduled start time', value: scheduledStartTime },
    { label: 'Scheduled end time', value: downtime.scheduledEndTime },
    { label: 'Duration', value: downtime.durationHuman },
    { label: 'Comment', value: downtime.commentData },
  ];
}

export const acknowledgementRows = (acknowledgement: AcknowledgementDetails): DetailsRow[] => [
  { label: 'Set by', value: acknowledgement.author_name },
  { label: 'Set at', value: acknowledgement.entry_time },
  { label: 'Comment', value: acknowledgement.comment_data },
];
