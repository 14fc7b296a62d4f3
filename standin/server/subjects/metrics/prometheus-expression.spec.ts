import { expect, it } from 'vitest';
import { QueryFault, readQuery, type Series } from './prometheus-expression';

const series: Series[] = [
  { labels: { __name__: 'free', host: 'a' }, at: () => 25 },
  { labels: { __name__: 'size', host: 'a' }, at: () => 100 },
  { labels: { __name__: 'free', host: 'b' }, at: () => 80 },
  { labels: { __name__: 'size', host: 'b' }, at: () => 160 },
  { labels: { __name__: 'sent', host: 'a' }, at: (time) => time * 3 },
];

it.each([
  ['free', [25, 80]],
  ['free{host="a"} / size{host="a"} * 100', [25]],
  ['100 - free / size * 100', [75, 50]],
  ['rate(sent{host="a", host!~"b.*"}[2m]) * 8', [24]],
  ['sum by (host) (free + size)', [125, 240]],
  ['sum(free) # all', [105]],
  ['free > 50', [80]],
  ['2 + 3 * 2 ^ 2', [14]],
  ['-(max(free))', [-80]],
  ['missing', []],
])('works out %s', (query, values) => {
  expect(readQuery(query, series)(1000).map(({ value }) => Number(value.toFixed(9)))).toEqual(values);
});

it.each(['', 'free{', 'free +', 'free)', 'rate(sent)', 'guess(free)', 'free{host=a}', '{}'])('refuses %j', (query) => {
  expect(() => readQuery(query, series)).toThrow(QueryFault);
});
