import { describe, expect, it } from 'vitest';
import { EvcTreeDirection } from '../eventcorrelations.records';
import { sampleTree } from '../tree/sample-tree';
import { layOut, PlacedItem, sizes } from './layout';

const { RIGHT_TO_LEFT, BOTTOM_TO_TOP, LEFT_TO_RIGHT, TOP_TO_BOTTOM } = EvcTreeDirection;
const tree = sampleTree(
  {
    id: '30',
    below: [
      {
        id: '21',
        below: [
          { id: '11', below: [1, 2, 3] },
          { id: '9', below: [4] },
        ],
      },
      { id: '20', below: [{ id: '10', below: [5, 6] }] },
    ],
  },
  { id: '12', below: [7] },
);
const middle = ({ x, y, width }: PlacedItem): [number, number] => [x + width / 2, y + sizes.height / 2];

describe.each([RIGHT_TO_LEFT, BOTTOM_TO_TOP, LEFT_TO_RIGHT, TOP_TO_BOTTOM])('a tree drawn %s', (direction) => {
  const { items, lines, width, height, isHorizontal } = layOut(tree, direction);
  const find = (id: string): PlacedItem => items.find((item) => item.id === id)!;

  it('leads from the real services over the operator to the result', () => {
    const chain = ['s5', '10_operator', '10', '20_operator', '20', '30_operator', '30'].map(find);
    const places = chain.map((item) => middle(item)[isHorizontal ? 0 : 1]);
    const rising = [...places].sort((one, other) => one - other);
    expect(places).toEqual(direction === RIGHT_TO_LEFT || direction === BOTTOM_TO_TOP ? rising : rising.reverse());
  });

  it('puts nothing on top of each other, and a virtual service in the middle of its own', () => {
    for (const one of items) {
      expect(one.x >= 0 && one.y >= 0 && one.x + one.width <= width && one.y + sizes.height <= height).toBe(true);
      const covers = (other: PlacedItem): boolean =>
        one.x < other.x + other.width && other.x < one.x + one.width && Math.abs(one.y - other.y) < sizes.height;
      expect(items.filter((other) => other !== one && covers(other))).toEqual([]);
    }
    const across = (id: string): number => middle(find(id))[isHorizontal ? 1 : 0];
    expect(across('11')).toBe(across('s2'));
    expect(across('10')).toBe((across('s5') + across('s6')) / 2);
    expect(across('11_operator')).toBe(across('11'));
  });

  it('lets no lines cross', () => {
    const across = isHorizontal ? 1 : 0;
    const along = 1 - across;
    for (const one of lines) {
      for (const other of lines.filter(({ from }) => from[along] === one.from[along])) {
        expect((one.from[across] - other.from[across]) * (one.to[across] - other.to[across])).toBeGreaterThanOrEqual(0);
      }
    }
    // The one that stands alone has no parent to lead to
    expect(lines).toHaveLength(items.length - 2);
  });
});

it('draws a tree without anything in it', () => {
  expect(layOut([])).toMatchObject({ items: [], lines: [], layers: [] });
});
