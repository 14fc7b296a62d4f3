import type { Point } from './geometry';

/** How near to the edge of the canvas a drag begins to scroll it, and how far with each picture. */
const edge = 30;
const scrollStep = 10;

/**
 * Scrolls while the pointer is at an edge, and tells whether it did. What lay there when it was taken must not run away at
 * the first movement, nor take the user off a canvas that grows with it.
 */
export function edgeScroller(canvas: HTMLElement, start: Point): (pointer: Point) => boolean {
  const { left, top, right, bottom } = canvas.getBoundingClientRect();
  const low = { x: Math.min(left + edge, start.x - edge / 2), y: Math.min(top + edge, start.y - edge / 2) };
  const high = { x: Math.max(right - edge, start.x + edge / 2), y: Math.max(bottom - edge, start.y + edge / 2) };
  const last = { x: canvas.scrollWidth - canvas.clientWidth, y: canvas.scrollHeight - canvas.clientHeight };
  return ({ x, y }) => {
    const before = [canvas.scrollLeft, canvas.scrollTop];
    if (x < low.x) canvas.scrollLeft -= scrollStep;
    else if (x > high.x) canvas.scrollLeft = Math.min(canvas.scrollLeft + scrollStep, last.x);
    if (y < low.y) canvas.scrollTop -= scrollStep;
    else if (y > high.y) canvas.scrollTop = Math.min(canvas.scrollTop + scrollStep, last.y);
    return canvas.scrollLeft !== before[0] || canvas.scrollTop !== before[1];
  };
}
