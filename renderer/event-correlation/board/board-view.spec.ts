import { expect, it } from 'vitest';
import { drawnRegion, firstView, keptInside, wayIntoSight, zoomed } from './board-view';

const frame = { width: 1000, height: 600 };

it('shows all of a drawing at first, but of a very large one the part that matters', () => {
  const small = firstView({ width: 400, height: 100 }, frame, { x: 0, y: 0 });
  expect(small).toEqual({ x: 300, y: 250, scale: 1 });
  const fitting = firstView({ width: 1500, height: 1136 }, frame, { x: 0, y: 0 });
  expect(fitting.scale).toBe(0.5);
  const large = firstView({ width: 2000, height: 40_000 }, frame, { x: 1900, y: 20_000 });
  expect(large.scale * 2000).toBe(968);
  expect(large.x).toBe(16);
  expect(20_000 * large.scale + large.y).toBe(300);
  expect(firstView({ width: 2000, height: 40_000 }, frame, { x: 0, y: 0 }).y).toBe(16);
});

it('keeps what the pointer is on where it is, within the bounds', () => {
  const content = { width: 2000, height: 2000 };
  const view = { x: -100, y: 40, scale: 0.5 };
  const at = { x: 200, y: 300 };
  const next = zoomed(view, 1.5, at, content, frame);
  expect((at.x - next.x) / next.scale).toBeCloseTo((at.x - view.x) / view.scale);
  expect((at.y - next.y) / next.scale).toBeCloseTo((at.y - view.y) / view.scale);
  expect(zoomed(view, 100, at, content, frame).scale).toBe(2);
  expect(zoomed(view, 0.001, at, content, frame).scale).toBeLessThanOrEqual(0.3);
});

it('never loses the drawing out of sight', () => {
  const content = { width: 400, height: 100 };
  expect(keptInside({ x: 5000, y: -5000, scale: 1 }, content, frame)).toEqual({ x: 600, y: 0, scale: 1 });
  expect(keptInside({ x: 10, y: 20, scale: 1 }, content, frame)).toEqual({ x: 10, y: 20, scale: 1 });
});

it('draws anew only when the view leaves what is drawn, or looks much closer', () => {
  const first = drawnRegion({ x: 0, y: 0, scale: 0.5 }, frame);
  expect(first).toEqual({ left: -600, top: -360, right: 2600, bottom: 1560 });
  expect(drawnRegion({ x: -200, y: -150, scale: 0.5 }, frame, first)).toBe(first);
  expect(drawnRegion({ x: -400, y: -400, scale: 0.5 }, frame, first)).not.toBe(first);
  expect(drawnRegion({ x: 0, y: 0, scale: 2 }, frame, first)).toMatchObject({ top: -90, bottom: 390 });
});

it('brings a part of the drawing into sight, and not below the small picture', () => {
  const whole = { left: 0, top: 0, right: 1000, bottom: 600 };
  const map = { left: 900, top: 450, right: 990, bottom: 590 };
  const part = (left: number, top: number) => ({ left, top, right: left + 100, bottom: top + 50 });
  const ways = [part(100, 100), part(-80, 100), part(1200, 700), part(880, 500)].map((one) => {
    const { x, y } = wayIntoSight(one, whole, map);
    return [x, y];
  });
  expect(ways).toEqual([[0, 0], [120, 0], [-340, -340], [0, -140]]); // prettier-ignore
  expect(wayIntoSight(part(880, 500), whole, { left: 0, top: 0, right: 0, bottom: 0 })).toEqual({ x: 0, y: 0 });
});
