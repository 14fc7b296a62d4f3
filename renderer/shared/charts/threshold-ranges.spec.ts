import { describe, expect, it } from 'vitest';
import { PerfdataSetup, ThresholdOrder } from './performance-data.records';
import { stateAt, thresholdRanges } from './threshold-ranges';

type Limits = [number | null, number | null];

const setup = (
  type: string,
  [warnLow, warnHigh]: Limits,
  [critLow, critHigh]: Limits = [null, null],
): PerfdataSetup => ({
  scale: { min: 0, max: 100, type: type as ThresholdOrder },
  metric: { value: 1, unit: '%', name: 'load' },
  warn: { low: warnLow, high: warnHigh },
  crit: { low: critLow, high: critHigh },
});

describe('threshold ranges', () => {
  // each with the states at 0, 10, 20 … 100
  it.each([
    ['O', [20, 80], [10, 90], '-----------'],
    ['W<O', [20, null], [null, null], 'wwooooooooo'],
    ['C<W<O', [40, null], [20, null], 'ccwwooooooo'],
    ['O<W', [null, 80], [null, null], 'oooooooowww'],
    ['O<W', [80, null], [null, null], 'oooooooowww'],
    ['O<W<C', [60, null], [80, null], 'oooooowwccc'],
    ['O<W<C', [80, null], [80, null], '-----------'],
    ['C<W<O<W<C', [30, 70], [10, 90], 'cwwoooowwcc'],
    ['O<W<C<W<O', [10, 90], [30, 70], 'owwccccwwoo'],
    ['O<W<C<W<O', [30, 70], [10, 90], 'owwccccwwoo'],
    ['O<W<C', [60, null], [null, null], '-----------'],
    ['something new', [60, null], [80, null], '-----------'],
  ] as [string, Limits, Limits, string][])('%s with warn %j and crit %j', (type, warn, crit, states) => {
    const ranges = thresholdRanges(setup(type, warn, crit));
    const found = Array.from({ length: 11 }, (_, index) => stateAt(index * 10, ranges)?.[0] ?? '-').join('');
    expect(found).toBe(states);
  });

  it('reads limits that come as text, and no setup at all', () => {
    const texts = setup('O<W<C', ['9' as unknown as number, null], ['80' as unknown as number, null]);
    expect(stateAt(10, thresholdRanges(texts))).toBe('warning');
    expect(thresholdRanges(null)).toEqual([]);
  });
});
