import { expect, it } from 'vitest';
import { sheetFor } from './gradual-rows';

const ids = (from: number, count: number): number[] => Array.from({ length: count }, (_, index) => from + index);

const before = (from: number, count: number, drawn = count) => ({
  ids: ids(from, count),
  sheet: { number: 1, drawn },
});

it.each([
  ['the first rows', ids(0, 1000), undefined, 50, false],
  ['another page', ids(1000, 1000), before(0, 1000), 50, false],
  ['the same rows anew', ids(0, 1000), before(0, 1000), 1000, true],
  ['the same rows while they are still being drawn', ids(0, 1000), before(0, 1000, 250), 250, true],
  ['a few new problems on top', [...ids(2000, 9), ...ids(0, 991)], before(0, 1000), 1000, true],
  ['others, and one that was there', [...ids(2000, 99), 7], before(0, 1000), 50, true],
  ['another order', ids(0, 1000).reverse(), before(0, 1000, 150), 50, true],
  ['a short list after an empty one', ids(0, 3), before(0, 0, 50), 50, false],
])('draws at once for %s, and leaves rows that stay where they are', (_case, next, former, drawn, stays) => {
  const sheet = sheetFor(next, former, 50);
  expect(sheet.drawn).toBe(drawn);
  expect(sheet.number === former?.sheet.number).toBe(stays);
});
