import { afterEach, expect, it } from 'vitest';
import { keepTimezone, TimezoneRecord } from '../../../shared/time';
import { logSpan } from './log-span';

afterEach(() => keepTimezone(undefined));

it('takes the days of the report, on the user’s clock, where a period names no moments', () => {
  keepTimezone({ user_timezone: 'Asia/Tokyo', server_time: '', server_time_iso: '' } as TimezoneRecord);
  const days = { id: 1, format: 'html', from_date: '05.03.2026', to_date: '31.03.2026' } as Parameters<
    typeof logSpan
  >[1];
  const period = { title: 'March', start_human: '', end_human: '' };
  const start = Date.UTC(2026, 2, 4, 15) / 1000;
  const end = Date.UTC(2026, 2, 31, 14, 59) / 1000;
  expect(logSpan(period, days)).toBe(`from=${start}&to=${end}`);
  expect(logSpan({ ...period, start: 100, end: 200 }, days)).toBe('from=100&to=200');
});
