import { map, Observable } from 'rxjs';
import type { PerfdataAnswer } from '../../shared/charts/performance-data.records';
import { serverSeconds, TimezoneRecord } from '../../shared/time';
import type { PopoverGraphDetails } from './popover-graphs.component';

const shownSeconds = 4 * 3600;
const shownSeries = 4;

/** Asks for the four hours that end now, by the server's clock; of the answer the first series are shown. */
export function lastHours(
  timezone: TimezoneRecord | null | undefined,
  ask: (hours: { start: number; end: number }) => Observable<PerfdataAnswer>,
): Observable<PopoverGraphDetails> {
  const end = serverSeconds(timezone);
  const hours = { start: end - shownSeconds, end };
  return ask(hours).pipe(
    map((answer) => ({ ...hours, series: (answer.performance_data ?? []).slice(0, shownSeries) })),
  );
}
