import { DowntimeDefaults, toDateText } from '../../monitoring/downtimes/downtimes-defaults.service';
import type { Systemdowntime } from './systemdowntimes.records';

/** What the server proposes for a new downtime; nothing when its days can't be read. */
export function proposedDowntime({
  js_from,
  js_to,
  from_time,
  to_time,
  comment,
  duration,
  downtimetype_id,
}: DowntimeDefaults): Partial<Systemdowntime> {
  const isDay = (text: string): boolean => String(text).split(',').length >= 3;
  if (!isDay(js_from) || !isDay(js_to)) return {};
  return {
    from_date: toDateText(js_from),
    to_date: toDateText(js_to),
    from_time,
    to_time,
    comment,
    duration: Number(duration),
    downtimetype_id: String(downtimetype_id),
  };
}
