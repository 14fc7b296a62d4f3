import { isLine, numberOf } from '../canvas/placement';
import type { Resizing } from '../elements/element-kinds';
import type { ElementFields, MapElement } from '../maps.records';

export interface Point {
  x: number;
  y: number;
}

export interface Size {
  width: number;
  height: number;
}

export type Place = Pick<ElementFields, 'x' | 'y'> | Pick<ElementFields, 'startX' | 'startY' | 'endX' | 'endY'>;

/** Sizes of the grid and of the help lines. */
export const gridSizes = [5, 10, 15, 20, 25, 30, 50, 80] as const;

/** Where somebody points to on the canvas, however far it is scrolled. */
export function pointOn(canvas: HTMLElement, { clientX, clientY }: { clientX: number; clientY: number }): Point {
  const { left, top } = canvas.getBoundingClientRect();
  return { x: Math.round(clientX - left + canvas.scrollLeft), y: Math.round(clientY - top + canvas.scrollTop) };
}

/** For a line from one to the other, which a mouse could take hold of: a double click makes none. */
export const isOnePoint = (one: Point, other: Point): boolean => Math.hypot(other.x - one.x, other.y - one.y) < 5;

/** An element in the user's hand. */
export interface Held {
  /** What it covers, in pixels of the canvas. */
  box: Point & Size;
  /** The point that the grid holds: the upper left corner, or the start of a line. */
  anchor: Point;
  canvas: Size;
}

export function heldElement(element: MapElement, drawn: Size, canvas: Size): Held {
  if (!isLine(element)) {
    const { x, y } = element as Partial<Point>;
    const anchor = { x: numberOf(x), y: numberOf(y) };
    return { box: { ...anchor, ...drawn }, anchor, canvas };
  }
  const [xs, ys] = [
    [element.startX, element.endX].map(numberOf),
    [element.startY, element.endY].map(numberOf),
  ] as const;
  const x = Math.min(...xs);
  const y = Math.min(...ys);
  const box = { x, y, width: Math.max(...xs) - x, height: Math.max(...ys) - y };
  return { box, anchor: { x: xs[0]!, y: ys[0]! }, canvas };
}

type Along = (start: number) => number;

/** Moves both coordinates by the same rule, and no part of the element off the canvas. */
function moved({ box, anchor, canvas }: Held, grid: number, across: Along, down: Along): Point {
  const along = (from: number, length: number, start: number, room: number, wanted: number): number => {
    const most = Math.max(-from, Math.floor(room - length) - from);
    const shift = Math.min(Math.max(wanted, -from), most);
    if (grid <= 0) return shift;
    const snapped = Math.floor((start + shift) / grid) * grid - start;
    return from + snapped < 0 ? snapped + grid : snapped;
  };
  return {
    x: along(box.x, box.width, anchor.x, canvas.width, across(anchor.x)),
    y: along(box.y, box.height, anchor.y, canvas.height, down(anchor.y)),
  };
}

/** How far an element goes that is dragged so far: by whole steps of the grid, and it ends on its lines. 0 is no grid. */
export function dragged(held: Held, by: Point, grid: number): Point {
  const steps = (distance: number): number => Math.round(grid > 0 ? distance / grid : distance) * (grid || 1);
  return moved(
    held,
    grid,
    () => steps(by.x),
    () => steps(by.y),
  );
}

/** How far it goes with one stroke of an arrow key: to the next line, or by a pixel. The other direction stays as it is. */
export function stepped(held: Held, direction: Point, grid: number): Point {
  const step =
    (towards: number): Along =>
    (start) => {
      if (towards === 0 || grid <= 0) return towards;
      return (towards > 0 ? Math.floor(start / grid) + 1 : Math.ceil(start / grid) - 1) * grid - start;
    };
  const shift = moved(held, grid, step(direction.x), step(direction.y));
  return { x: direction.x && shift.x, y: direction.y && shift.y };
}

/** An element's place after a move; both ends of a line go along. */
export function movedBy(element: object, by: Point): Place {
  const { x, y, startX, startY, endX, endY } = element as Partial<ElementFields>;
  const [right, down] = [by.x, by.y].map((shift) => (value: unknown) => Math.floor(Number(value ?? 0) + shift)) as [
    (value: unknown) => number,
    (value: unknown) => number,
  ];
  return isLine(element)
    ? { startX: right(startX), startY: down(startY), endX: right(endX), endY: down(endY) }
    : { x: right(x), y: down(y) };
}

const leastSize = 10;

/** The size of an element whose lower right corner is dragged so far. */
export function resizedBy({ width, height }: Size, by: Point, resizing: Resizing): Size {
  const across = Math.max(leastSize, width + by.x);
  const down = Math.max(leastSize, height + by.y);
  if (resizing === 'square') {
    const side = Math.round(Math.min(across, down));
    return { width: side, height: side };
  }
  if (resizing === 'free' || width <= 0 || height <= 0) return { width: Math.round(across), height: Math.round(down) };
  // the direction in which it was dragged further decides
  const wider = across / width;
  const higher = down / height;
  const factor = Math.max(
    Math.abs(wider - 1) > Math.abs(higher - 1) ? wider : higher,
    leastSize / Math.min(width, height),
  );
  return { width: Math.round(width * factor), height: Math.round(height * factor) };
}
