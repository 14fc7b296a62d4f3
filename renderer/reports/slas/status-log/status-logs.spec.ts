import { afterEach, expect, it } from 'vitest';
import { keepTimezone, TimezoneRecord } from '../../../shared/time';
import type { SlaOutage } from './status-logs.records';
import { declines, logParameters, logQuery, orderedOutages } from './status-logs';

afterEach(() => keepTimezone(undefined));

it('tells how much was lost since the period before, which stands below', () => {
  const periods = [99.5, '98', 99].map((percent) => ({ determined_availability_percent: percent }));
  expect(declines(periods)).toEqual([-1.5, 1, 0]);
  expect(declines([null, 99].map((percent) => ({ determined_availability_percent: percent })))).toEqual([0, 0]);
});

it.each([
  [true, false],
  [1, 0],
  ['1', '0'],
])('lists outages that were planned (%j) after all that count (%j), and leaves none out', (planned, counts) => {
  const outage = (output: string, in_downtime: unknown) =>
    ({ start: '', end: '', duration: '', output, in_downtime }) as SlaOutage;
  const outages = [outage('patches', planned), outage('power', counts), outage('cable', counts)];
  expect(orderedOutages(outages).map(({ output }) => output)).toEqual(['power', 'cable', 'patches']);
});

it('takes the moments of the address, one without the other, too', () => {
  const march = new Date(2026, 2, 5, 14, 5, 37).getTime() / 1000;
  const { 'filter[from]': from, 'filter[to]': to, sort } = logQuery(logParameters('service', null, String(march)));
  expect([to, sort]).toEqual(['2026-03-05T14:05', 'SlaAvailabilityStatusServicesLog.evaluation_start']);
  expect(from).toMatch(/^\d{4}-\d\d-\d\dT\d\d:\d\d$/);
});

it('names the moments of the address on the user’s clock, wherever the desktop stands', () => {
  const noon = String(Date.UTC(2026, 2, 5, 12) / 1000);
  const times = ['Asia/Tokyo', 'America/New_York'].map((user_timezone) => {
    keepTimezone({ user_timezone, server_time: '', server_time_iso: '' } as TimezoneRecord);
    return logQuery(logParameters('host', noon))['filter[from]'];
  });
  expect(times).toEqual(['2026-03-05T21:00', '2026-03-05T07:00']);
});
