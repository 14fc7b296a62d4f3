import { toDateText } from '../../monitoring/downtimes/downtimes-defaults.service';
import type { SystemfailureDefaults, SystemfailureRecord } from './systemfailures.records';

/** The text of a date field; nothing for a day that can't be read, which the user then has to choose. */
const dayIn = (parts: string): string => {
  const text = toDateText(parts);
  return Number.isNaN(Date.parse(text)) ? '' : text;
};

const asWritten = (parts: string): string =>
  parts
    .split(',')
    .slice(0, 3)
    .map((part) => part.trim())
    .join('-');

export const proposedFailure = ({ defaultValues, author }: SystemfailureDefaults): SystemfailureRecord => ({
  from_date: dayIn(defaultValues.js_from),
  from_time: defaultValues.from_time,
  to_date: dayIn(defaultValues.js_to),
  to_time: defaultValues.to_time,
  comment: defaultValues.comment,
  author,
});

/** A proposed day goes back as the server wrote it ("2025-3-7"), one that the user has chosen as "2025-03-07". */
export function withProposedDays(failure: SystemfailureRecord, proposal?: SystemfailureDefaults): SystemfailureRecord {
  const sent = (day: string, parts?: string): string => (day && parts && day === dayIn(parts) ? asWritten(parts) : day);
  const { js_from, js_to } = proposal?.defaultValues ?? {};
  return { ...failure, from_date: sent(failure.from_date, js_from), to_date: sent(failure.to_date, js_to) };
}
