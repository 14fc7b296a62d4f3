import { ZoneClock } from '../../../shared/charts/zone-clock';
import { userTimezone } from '../../../shared/time';
import type { ReportChoice } from '../../report/reports.records';
import type { ReportedPeriod } from '../slas.records';

const isMoment = (seconds: number | undefined): seconds is number => Number(seconds) > 0;

/** The time of a period as the address of a log names it; where the server tells no moments, that of the whole report. */
export function logSpan({ start, end }: ReportedPeriod, { from_date, to_date }: ReportChoice): string {
  if (isMoment(start) && isMoment(end)) return `from=${start}&to=${end}`;
  const clock = new ZoneClock(userTimezone());
  const secondsAt = (day: string, time: string): number =>
    clock.instantOf(`${day.split('.').reverse().join('-')}T${time}`) / 1000;
  return `from=${secondsAt(from_date, '00:00')}&to=${secondsAt(to_date, '23:59')}`;
}
