import { describe, expect, it } from 'vitest';
import { bandStops } from './threshold-paint';
import { ThresholdRange } from './threshold-ranges';

const ranges: ThresholdRange[] = [
  { state: 'ok', from: -Infinity, to: 50 },
  { state: 'warning', from: 50, to: 80 },
  { state: 'critical', from: 80, to: Infinity },
];
const text = (min: number, max: number, overlap?: number): string =>
  bandStops(ranges, min, max, overlap)
    .map(({ offset, state }) => `${state} ${offset.toFixed(2)}`)
    .join(', ');

describe('the colour bands of a value axis', () => {
  it.each([
    ['all of them', 0, 100, 'ok 0.00, ok 0.50, warning 0.50, warning 0.80, critical 0.80, critical 1.00'],
    ['within one band', 55, 75, 'warning 0.00, warning 1.00'],
    ['above everything', 90, 100, 'critical 0.00, critical 1.00'],
  ])('%s', (_name, min, max, bands) => {
    expect(text(min, max)).toBe(bands);
  });

  it('gives a line on a limit to the range above', () => {
    expect(text(0, 100, 0.02)).toBe('ok 0.00, ok 0.48, warning 0.48, warning 0.78, critical 0.78, critical 1.00');
  });
});
