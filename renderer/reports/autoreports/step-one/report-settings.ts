import type { AutoreportRecord } from '../autoreports.records';
import { EmptyAutoreportPost } from '../autoreports.rules';

/** The record with the two switches of the form. What a switch hides stays typed until it is saved. */
export type ReportSettings = AutoreportRecord & { setMinAvailability: boolean; setMaxNumberOfOutages: boolean };

export const freshSettings = (): ReportSettings => ({
  ...EmptyAutoreportPost().Autoreport,
  setMinAvailability: false,
  setMaxNumberOfOutages: false,
});

/**
 * The day of a stored date as its field takes it. Only the text counts: as a moment, the day would be another one in some
 * time zones.
 */
export function dayOf(stored: string | null): string | null {
  const [, year, month, day] = /^(\d{4})-(\d\d)-(\d\d)/.exec(stored ?? '') ?? [];
  if (day) return `${year}-${month}-${day}`;
  const [, ...wire] = /^(\d\d)\.(\d\d)\.(\d{4})$/.exec(stored ?? '') ?? [];
  return wire.length > 0 ? wire.reverse().join('-') : null;
}

export const settingsOf = (record: AutoreportRecord): ReportSettings => ({
  ...record,
  report_start_date: dayOf(record.report_start_date),
  show_time: String(record.show_time),
  calendar_id: record.calendar_id || null,
  setMinAvailability: Boolean(Number(record.min_availability)),
  setMaxNumberOfOutages: record.max_number_of_outages !== null && Number(record.max_number_of_outages) >= 0,
});

/** What is switched off is not sent. */
export function toStepOne(settings: ReportSettings): { Autoreport: AutoreportRecord } {
  const { setMinAvailability, setMaxNumberOfOutages, ...record } = settings;
  return {
    Autoreport: {
      ...record,
      report_start_date: record.report_start_date ? record.report_start_date.split('-').reverse().join('.') : null,
      min_availability: setMinAvailability ? record.min_availability : null,
      max_number_of_outages: setMaxNumberOfOutages ? record.max_number_of_outages : null,
    },
  };
}
