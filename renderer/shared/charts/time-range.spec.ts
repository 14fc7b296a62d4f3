import { describe, expect, it } from 'vitest';
import { LinkedTimeRange, TimeRange } from './time-range';

describe('drawings that follow each other', () => {
  function setUp() {
    const link = new LinkedTimeRange();
    const seen: TimeRange[] = [];
    link.range$.subscribe((range) => seen.push(range));
    seen.length = 0;
    return { link, seen };
  }

  it('hear only of real changes', () => {
    const { link, seen } = setUp();
    link.report({ start: 1000, end: 2000 });
    link.report({ start: 1001, end: 1999 });
    link.report({ start: 0, end: 2000 });
    link.report({ start: 1000, end: 2002 });
    expect(seen).toEqual([
      { start: 1000, end: 2000 },
      { start: 1000, end: 2002 },
    ]);
  });

  it('go their own ways while not linked, and meet again at the last range', () => {
    const { link, seen } = setUp();
    link.isLinked = false;
    link.report({ start: 1000, end: 2000 });
    link.report({ start: 3000, end: 4000 });
    expect(seen).toEqual([]);
    link.isLinked = true;
    expect(seen).toEqual([{ start: 3000, end: 4000 }]);
  });
});
