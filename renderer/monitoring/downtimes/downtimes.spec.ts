import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { DowntimeListParams, foldCancelled } from './downtimes.rules';

describe('the lists of downtimes', () => {
  beforeEach(() => void vi.useFakeTimers({ now: new Date(2026, 2, 31, 9, 5) }));
  afterEach(() => void vi.useRealTimers());

  it('start with the last 30 and the next 60 days', () => {
    const parameters = DowntimeListParams.service();
    expect(parameters).toMatchObject({
      sort: 'DowntimeServices.scheduled_start_time',
      'filter[servicename]': '',
      'filter[hideExpired]': true,
      'filter[isRunning]': false,
    });
    expect(parameters['filter[from]']).toMatch(/^01\.03\.2026 \d\d:05$/);
    expect(parameters['filter[to]']).toMatch(/^30\.05\.2026 \d\d:05$/);
    expect(DowntimeListParams.host()).not.toHaveProperty('filter[servicename]');
  });

  it.each([
    [true, true, {}],
    ['', '', {}],
    [true, '', { 'filter[DowntimeHosts.was_cancelled]': true }],
    [false, true, { 'filter[DowntimeHosts.was_cancelled]': false }],
  ])('with the boxes cancelled %j and not cancelled %j', (cancelled, notCancelled, sent) => {
    const boxes = {
      'filter[DowntimeHosts.was_cancelled]': cancelled,
      'filter[DowntimeHosts.was_not_cancelled]': notCancelled,
    };
    expect(foldCancelled('DowntimeHosts', { page: 1, ...boxes })).toEqual({ page: 1, ...sent });
  });
});
