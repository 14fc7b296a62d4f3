import { expect, it } from 'vitest';
import { edgeScroller } from './edge-scroller';

it('scrolls for a pointer that goes to the edge, and never off the canvas', () => {
  // it grows with what is being resized
  let width = 1020;
  let scrollLeft = 0;
  const canvas = {
    getBoundingClientRect: () => ({ left: 0, top: 0, right: 1000, bottom: 600 }),
    clientWidth: 1000,
    clientHeight: 600,
    scrollHeight: 600,
    scrollTop: 0,
    get scrollWidth() {
      return width;
    },
    get scrollLeft() {
      return scrollLeft;
    },
    set scrollLeft(value) {
      scrollLeft = value;
      width = 1100 + value;
    },
  } as unknown as HTMLElement;
  const scroll = edgeScroller(canvas, { x: 980, y: 300 });
  expect([984, 999, 999, 999].map((x) => scroll({ x, y: 300 }))).toEqual([false, true, true, false]);
  expect(scrollLeft).toBe(20);
});
