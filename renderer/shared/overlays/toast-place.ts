import type { Area } from './pointing.directive';

interface Extent {
  width: number;
  height: number;
}

const gap = 16;
/** The width that a toast likes to have, and the least in which its tables can be read. */
const widest = 720;
const narrowest = 384;

/** Where a toast leaves in sight what was pointed at. Its usual corner is the upper right one. */
export function placeBeside({ left, top, right, bottom }: Area, window: Extent): Record<string, string> {
  const room = {
    right: window.width - right - 2 * gap,
    left: left - 2 * gap,
    above: top - 2 * gap,
    below: window.height - bottom - 2 * gap,
  };
  if (room.right >= Math.min(widest, Math.max(room.left, narrowest))) return { 'max-inline-size': `${room.right}px` };
  if (room.left >= narrowest) return { 'max-inline-size': `${room.left}px`, inset: `${gap}px auto auto ${gap}px` };
  return room.above > room.below
    ? { 'max-block-size': `${room.above}px` }
    : { 'max-block-size': `${room.below}px`, 'inset-block-start': `${bottom + gap}px` };
}
