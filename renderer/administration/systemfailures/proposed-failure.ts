import { toDateText } from '../../monitoring/downtimes/downtimes-defaults.service';
import type { SystemfailureDefaults, SystemfailureRecord } from './systemfailures.records';

export const proposedFailure = ({ defaultValues, author }: SystemfailureDefaults): SystemfailureRecord => ({
  from_date: toDateText(defaultValues.js_from),
  from_time: defaultValues.from_time,
  to_date: toDateText(defaultValues.js_to),
  to_time: defaultValues.to_time,
  comment: defaultValues.comment,
  author,
});
