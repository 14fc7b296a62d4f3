import { describe, expect, it } from 'vitest';
import { ZoneClock } from '../../shared/charts/zone-clock';
import { labelledTicks, timeSteps, timeTicks } from './time-ticks';

const seconds = (iso: string): number => Date.parse(iso) / 1000;

describe('the ticks of the time axis', () => {
  it('stand at midnight of the zone, also where its clocks change', () => {
    const clock = new ZoneClock('Europe/Berlin');
    const range = { start: seconds('2024-03-29T12:00:00Z'), end: seconds('2024-04-01T12:00:00Z') };
    const ticks = timeTicks(range, 86_400, (time) => clock.offsetAt(time * 1000) / 1000);
    expect(ticks.map((tick) => clock.dateAndTime(tick * 1000))).toEqual([
      '30.03.2024 00:00:00',
      '31.03.2024 00:00:00',
      '01.04.2024 00:00:00',
    ]);
  });

  it.each([
    [3 * 3600, 7, { major: 3600, minor: 900 }],
    [30 * 86_400, 7, { major: 8 * 86_400, minor: 2 * 86_400 }],
    [60, 100, { major: 1, minor: 0 }],
  ])('over %i seconds with room for %i', (span, most, steps) => {
    expect(timeSteps(span, most)).toEqual(steps);
  });

  it('keeps the labels of both ends and drops those beside them', () => {
    expect(labelledTicks([0, 5, 20, 40, 55, 60], 10)).toEqual([true, false, true, true, false, true]);
  });
});
