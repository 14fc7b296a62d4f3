import { afterEach, expect, it } from 'vitest';
import { ListMemory } from '../../../shared/lists/list-memory';
import { keepTimezone, TimezoneRecord } from '../../../shared/time';
import { openScreen } from '../../../testing/screen';
import { SlaAvailabilityStatusHostsLogIndexComponent } from './sla-availability-status-hosts-log-index.component';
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

it('shows the period of the address on the way back, too, unless the user had chosen another', async () => {
  const chosen = { 'filter[to]': '09.03.2026 07:05' };
  const memory = { open: () => ({ restored: { params: chosen, hideFilter: true }, keep: () => undefined }) };
  const march = String(new Date(2026, 2, 1).getTime() / 1000);
  const { page } = await openScreen(SlaAvailabilityStatusHostsLogIndexComponent, {
    inputs: { id: '7', from: march, to: march },
    providers: [{ provide: ListMemory, useValue: memory }],
  });
  const { params } = page.expectRequest('/sla_module/sla_availability_status_hosts_log/index/7.json').request;
  expect([params.get('filter[from]'), params.get('filter[to]')]).toEqual(['2026-03-01T00:00', '2026-03-09T07:05']);
});
