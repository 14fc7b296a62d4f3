import { expect, it } from 'vitest';
import { fittedPlace, lineShape, placeOf, shortenLabel } from './placement';

it.each([
  [[0, 0, 300, 400], 500, 53.13, 'top left'],
  [[100, 100, 0, 0], 141, 45, 'top right'],
  [[100, 0, 0, 100], 141, -45, 'top right'],
  [[50, 10, 50, 90], 80, 90, 'top left'],
  [[50, 90, 50, 10], 80, -90, 'top left'],
  [['0', '0', '30', '0'], 30, 0, 'top left'],
])('draws a line %j', ([startX, startY, endX, endY], width, angle, origin) => {
  const shape = lineShape({ startX, startY, endX, endY } as Parameters<typeof lineShape>[0]);
  expect(shape).toEqual({ width, arctan: expect.closeTo(angle, 2) as number, origin });
});

it('places elements by their corner, and lines at the edge by their start', () => {
  expect(placeOf({ map_id: 1, z_index: '2', x: 12, y: 30 })).toEqual({ x: 12, y: 30, layer: 3 });
  expect(placeOf({ map_id: 1, z_index: '0', startX: 0, startY: 7, endX: 9, endY: 9 })).toEqual({
    x: 0,
    y: 7,
    layer: 1,
  });
});

it('shortens a name to exactly the length', () => {
  const name = 'x'.repeat(10) + 'y'.repeat(41);
  expect(shortenLabel(name, 50, true)).toBe(`...${name.slice(-47)}`);
  expect(shortenLabel(name, 50)).toBe(`${name.slice(0, 47)}...`);
  expect(shortenLabel(name, 51, true)).toBe(name);
});

it('shrinks a map into its room, and never enlarges it', () => {
  const extent = { width: 1200, height: 680 };
  expect(fittedPlace(extent, { width: 600, height: 400 })).toEqual({ x: 0, y: 30, scale: 0.5 });
  expect(fittedPlace(extent, { width: 1300, height: 700 })).toEqual({ x: 50, y: 10, scale: 1 });
  expect(fittedPlace({ width: 0, height: 0 }, { width: 300, height: 200 }).scale).toBe(1);
});
