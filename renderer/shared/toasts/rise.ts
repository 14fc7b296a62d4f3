export type Box = Pick<DOMRect, 'left' | 'right' | 'top' | 'bottom'>;

const gap = 8;

/** How far a stack of toasts has to rise until it lies on none of these. Undefined where that is higher than `highest`. */
export function riseAbove(boxes: readonly Box[], stack: Box, highest = 0): number | undefined {
  const below = boxes.filter(({ left, right }) => left < stack.right && right > stack.left);
  let rise = 0;
  for (const box of below.sort((one, other) => other.bottom - one.bottom)) {
    const isHit = box.top < stack.bottom - rise && box.bottom > stack.top - rise;
    if (isHit) rise = stack.bottom - box.top + gap;
  }
  return stack.top - rise < highest ? undefined : rise;
}
