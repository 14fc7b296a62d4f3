type Box = Pick<DOMRect, 'left' | 'right' | 'top' | 'bottom'>;

const gap = 8;

/** How far a stack of toasts has to rise until it lies on none of the feet: their buttons are what one clicks next. */
export function riseAbove(feet: readonly Box[], stack: Box): number {
  const below = feet.filter(({ left, right }) => left < stack.right && right > stack.left);
  let rise = 0;
  for (const foot of below.sort((one, other) => other.bottom - one.bottom)) {
    const isHit = foot.top < stack.bottom - rise && foot.bottom > stack.top - rise;
    if (isHit) rise = stack.bottom - foot.top + gap;
  }
  return rise;
}
