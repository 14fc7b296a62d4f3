import { describe, expect, it } from 'vitest';
import { PerfdataSeries } from '../../shared/charts/performance-data.records';
import { appended, Samples, samplesOf, thinned } from './samples';

const seriesOf = (data: Record<string, number | null>): PerfdataSeries => ({ datasource: undefined!, data });

describe('samples', () => {
  it('stand in the order of their times, gaps included', () => {
    const data = {
      '2024-03-05T14:02:00+01:00': 2,
      '2024-03-05T13:01:00Z': 1,
      '2024-03-05T13:03:00Z': null,
      rubbish: 9,
    };
    const first = Date.parse('2024-03-05T13:01:00Z') / 1000;
    expect(samplesOf(seriesOf(data))).toEqual([
      [first, first + 60, first + 120],
      [1, 2, null],
    ]);
  });

  it('takes only what is newer than what is drawn', () => {
    const drawn: Samples = [[1, 2], [10, 20]]; // prettier-ignore
    expect(appended(drawn, [[2, 3, 4], [21, 30, 40]], 2)).toEqual([[1, 2, 3, 4], [10, 20, 30, 40]]); // prettier-ignore
    expect(appended(drawn, [[1, 2], [0, 0]], 2)).toEqual(drawn); // prettier-ignore
  });

  it('keeps ends and peaks when it thins', () => {
    const times = Array.from({ length: 43_200 }, (_, index) => index * 60);
    const values = times.map((_, index) => (index === 30_001 ? 99 : Math.sin(index / 900)));
    const [keptTimes, keptValues] = thinned([times, values], 2000);
    expect(keptTimes).toHaveLength(2000);
    expect([keptTimes[0], keptTimes.at(-1)]).toEqual([0, times.at(-1)]);
    expect(keptValues).toContain(99);
    expect(keptTimes.every((time, index) => index === 0 || time > keptTimes[index - 1]!)).toBe(true);
  });
});
