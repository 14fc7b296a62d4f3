import { describe, expect, it } from 'vitest';
import { dragged, heldElement, movedBy, pointOn, resizedBy, stepped } from './geometry';

const canvas = { width: 1000, height: 600 };
const at = (x: number, y: number) =>
  heldElement({ map_id: 1, z_index: '0', x, y } as never, { width: 60, height: 40 }, canvas);
const line = (startX: number, startY: number, endX: number, endY: number) =>
  heldElement({ map_id: 1, z_index: '0', startX, startY, endX, endY } as never, { width: 0, height: 0 }, canvas);

describe('a dragged element', () => {
  it.each([
    ['ends on the grid, wherever it began', at(37, 50), { x: 3, y: 24 }, 25, { x: -12, y: 25 }],
    ['stays on its line for less than half a step', at(50, 75), { x: 12, y: -12 }, 25, { x: 0, y: 0 }],
    ['goes by pixels without a grid', at(37, 50), { x: 3.4, y: -7.2 }, 0, { x: 3, y: -7 }],
    ['stays on the canvas', at(50, 50), { x: 2000, y: -300 }, 0, { x: 890, y: -50 }],
    ['stays on the canvas, on the grid', at(50, 50), { x: 2000, y: 2000 }, 25, { x: 875, y: 500 }],
    ['is a line held at its start', line(112, 100, 20, 300), { x: 26, y: 0 }, 25, { x: 13, y: 0 }],
    ['is a line of which no end leaves the canvas', line(112, 100, 20, 300), { x: -500, y: 0 }, 25, { x: -12, y: 0 }],
  ])('%s', (_case, held, by, grid, shift) => {
    expect(dragged(held, by, grid)).toEqual(shift);
  });

  it.each([
    [at(37, 33), { x: 1, y: 0 }, 25, { x: 13, y: 0 }],
    [at(37, 33), { x: -1, y: 0 }, 25, { x: -12, y: 0 }],
    [at(50, 33), { x: -1, y: 0 }, 25, { x: -25, y: 0 }],
    [at(0, 33), { x: -1, y: 0 }, 25, { x: 0, y: 0 }],
    [at(37, 33), { x: 0, y: 1 }, 0, { x: 0, y: 1 }],
  ])('goes to the next line with an arrow key', (held, direction, grid, shift) => {
    expect(stepped(held, direction, grid)).toEqual(shift);
  });

  it('takes both ends of a line along', () => {
    expect(movedBy({ startX: 10, startY: 10, endX: '100', endY: 50 }, { x: 10, y: 10 })).toEqual({
      startX: 20,
      startY: 20,
      endX: 110,
      endY: 60,
    });
    expect(movedBy({ x: 12.5, y: '7' }, { x: 10, y: 10 })).toEqual({ x: 22, y: 17 });
  });
});

it.each([
  ['free', { x: 30, y: -20 }, { width: 230, height: 80 }],
  ['free', { x: -500, y: 0 }, { width: 10, height: 100 }],
  ['in proportion', { x: 100, y: 10 }, { width: 300, height: 150 }],
  ['in proportion', { x: -20, y: -90 }, { width: 20, height: 10 }],
  ['square', { x: 0, y: -20 }, { width: 80, height: 80 }],
] as const)('resizes %s by %j', (resizing, by, size) => {
  expect(resizedBy({ width: 200, height: 100 }, by, resizing)).toEqual(size);
});

it('measures on the canvas, not on the part of it that is in sight', () => {
  const element = document.createElement('div');
  element.getBoundingClientRect = () => ({ left: 60, top: 100 }) as DOMRect;
  Object.defineProperties(element, { scrollLeft: { value: 250 }, scrollTop: { value: 40 } });
  expect(pointOn(element, { clientX: 97, clientY: 112 })).toEqual({ x: 287, y: 52 });
});
