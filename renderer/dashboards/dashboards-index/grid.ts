import type { LayoutItem } from '../frame/widgets.service';

export const columns = 12;
const rowHeight = 15;
export const gap = 10;
/** From one row to the next, in pixels. */
export const step = rowHeight + gap;

const collide = (one: LayoutItem, other: LayoutItem): boolean =>
  one.id !== other.id &&
  one.x < other.x + other.w &&
  other.x < one.x + one.w &&
  one.y < other.y + other.h &&
  other.y < one.y + one.h;

/** Down, past everything that is in the way. */
function pushed(item: LayoutItem, placed: readonly LayoutItem[]): LayoutItem {
  let free = item;
  for (let hit = item as LayoutItem | undefined; hit;) {
    hit = placed.find((other) => collide(free, other));
    if (hit) free = { ...free, y: hit.y + hit.h };
  }
  return free;
}

function lifted(item: LayoutItem, placed: readonly LayoutItem[]): LayoutItem {
  const floor = placed
    .filter((other) => other.x < item.x + item.w && item.x < other.x + other.w && other.y + other.h <= item.y)
    .reduce((lowest, other) => Math.max(lowest, other.y + other.h), 0);
  return { ...item, y: floor };
}

/** Of items in the same place, the first one of the layout comes first. */
const fromTop = (layout: readonly LayoutItem[]): LayoutItem[] =>
  [...layout].sort((one, other) => one.y - other.y || one.x - other.x);

const inOrderOf = (layout: readonly LayoutItem[], placed: readonly LayoutItem[]): LayoutItem[] =>
  layout.map(({ id }) => placed.find((item) => item.id === id)!);

/** Everything moves up as far as it can; of items in the same place the first one stays. */
export function compacted(layout: readonly LayoutItem[]): LayoutItem[] {
  const placed: LayoutItem[] = [];
  for (const item of fromTop(layout)) placed.push(lifted(pushed(item, placed), placed));
  return inOrderOf(layout, placed);
}

/** An item is put somewhere or gets another size: what is in its way goes above it where there is room, else below. */
export function arranged(layout: readonly LayoutItem[], moved: LayoutItem): LayoutItem[] {
  const others = fromTop(layout.filter(({ id }) => id !== moved.id));
  const placed = [moved];
  for (const item of others) {
    const above = { ...item, y: Math.max(moved.y - item.h, 0) };
    const fitsAbove = collide(item, moved) && ![moved, ...others].some((other) => collide(above, other));
    placed.push(pushed(fitsAbove ? above : item, placed));
  }
  return compacted(inOrderOf(layout, placed));
}

export const within = (value: number, lowest: number, highest: number): number =>
  Math.min(Math.max(value, lowest), highest);

/** Where an item lies after a drag over so many pixels; a column with its gap is `column` wide. */
export const movedBy = (item: LayoutItem, right: number, down: number, column: number): LayoutItem => ({
  ...item,
  x: within(item.x + Math.round(right / column), 0, columns - item.w),
  y: Math.max(item.y + Math.round(down / step), 0),
});

export const resizedBy = (item: LayoutItem, right: number, down: number, column: number): LayoutItem => ({
  ...item,
  w: within(item.w + Math.round(right / column), 1, columns - item.x),
  h: Math.max(item.h + Math.round(down / step), 1),
});
