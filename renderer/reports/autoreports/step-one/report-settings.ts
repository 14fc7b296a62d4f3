import { asNumbers } from '../../../shared/records';
import { toDayInput, toWireDay } from '../../report/calendar-days';
import type { AutoreportRecord } from '../autoreports.records';
import { EmptyAutoreportPost } from '../autoreports.rules';

/** The record with the two switches of the form. What a switch hides stays typed until it is saved. */
export type ReportSettings = AutoreportRecord & { setMinAvailability: boolean; setMaxNumberOfOutages: boolean };

export const freshSettings = (): ReportSettings => ({
  ...EmptyAutoreportPost().Autoreport,
  setMinAvailability: false,
  setMaxNumberOfOutages: false,
});

export const settingsOf = (record: AutoreportRecord): ReportSettings => ({
  // A "0" would count as ticked
  ...asNumbers(record, 'use_start_time', 'consider_downtimes', 'consider_holidays', 'check_hard_state'),
  report_start_date: toDayInput(record.report_start_date) || null,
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
      // A select that loses its value has 0
      calendar_id: record.calendar_id || null,
      report_start_date: toWireDay(record.report_start_date) || null,
      min_availability: setMinAvailability ? record.min_availability : null,
      max_number_of_outages: setMaxNumberOfOutages ? record.max_number_of_outages : null,
    },
  };
}
