import { describe, expect, it } from 'vitest';
import { dayOf, lastThirtyDays, toDayInput, toWireDay } from './calendar-days';

describe('a calendar day', () => {
  it.each([
    ['2026-03-05', '05.03.2026', '2026-03-05'],
    // As a moment this is still the 4th in America
    ['2026-03-05T00:00:00+00:00', '05.03.2026', '2026-03-05'],
    ['05.03.2026', '', '2026-03-05'],
    ['', '', ''],
    [null, '', ''],
    ['soon', '', ''],
  ])('%s stays the same day', (stored, wire, input) => {
    expect([toWireDay(stored), toDayInput(stored)]).toEqual([wire, input]);
  });

  it('is the one that the clock on the desk shows', () => {
    expect(dayOf(new Date(2026, 2, 5, 23, 59))).toBe('2026-03-05');
  });

  it('is thirty days ago at the start of a report, at midnight and across a change of the clocks, too', () => {
    expect(lastThirtyDays(new Date(2026, 3, 10, 0, 15))).toEqual({ from: '2026-03-11', to: '2026-04-10' });
  });
});
