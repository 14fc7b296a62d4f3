import { expect, it } from 'vitest';
import { drawnAtOnce } from './gradual-rows';

const ids = (from: number, count: number): number[] => Array.from({ length: count }, (_, index) => from + index);

it.each([
  ['the first rows', ids(0, 1000), undefined, 50],
  ['another page', ids(1000, 1000), { ids: ids(0, 1000), drawn: 1000 }, 50],
  ['the same rows anew', ids(0, 1000), { ids: ids(0, 1000), drawn: 1000 }, 1000],
  ['the same rows while they are still being drawn', ids(0, 1000), { ids: ids(0, 1000), drawn: 250 }, 250],
  ['a few new problems on top', [...ids(2000, 9), ...ids(0, 991)], { ids: ids(0, 1000), drawn: 1000 }, 1000],
  ['another order', ids(0, 1000).reverse(), { ids: ids(0, 1000), drawn: 150 }, 50],
  ['a short list after an empty one', ids(0, 3), { ids: [], drawn: 50 }, 50],
])('draws at once for %s', (_case, next, former, count) => {
  expect(drawnAtOnce(next, former)).toBe(count);
});
