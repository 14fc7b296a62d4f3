import { describe, expect, it } from 'vitest';
import { dayOf, toDayInput, toWireDay } from './calendar-days';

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
});
