import { type Box, riseAbove } from './rise';

const controls = ':is(button, input, select, textarea, .btn)';
const feet = 'footer, .foot';
/** Open lists and menus. */
const choices = '[role=listbox], [role=menu]';
/** What one presses next, as a rule: what has just been opened, ends the work at hand, or was pressed last and has been refused. */
const likely = `${feet}, ${choices}, .btn-primary, ${controls}:focus`;

/** What the pointer would meet here if there were no toasts. */
const below = (x: number, y: number): Element | undefined =>
  document.elementsFromPoint(x, y).find((element) => !element.closest('vtx-toasts'));

/** Somebody who points there may want to press what the toast lies on. */
export const isOnControl = ({ clientX, clientY }: MouseEvent): boolean =>
  !!below(clientX, clientY)?.closest(`${controls}, ${choices}, a[href], label`);

/**
 * How far the stack has to rise, from its place at the bottom, to lie on nothing that can be pressed. In a long list, whose
 * every row has its buttons, it leaves at least the likely ones free.
 */
export function riseAboveControls(stack: Box): number {
  const boxesOf = (selector: string): DOMRect[] =>
    [...document.querySelectorAll(selector)].flatMap((element) => {
      const box = element.getBoundingClientRect();
      if (box.right <= stack.left || box.left >= stack.right || box.bottom <= 0 || box.top >= stack.bottom) return [];
      // Not what is hidden, scrolled out of its place, or behind a modal
      const isInReach = element.contains(below((box.left + box.right) / 2, (box.top + box.bottom) / 2) ?? null);
      return isInReach ? [box] : [];
    });
  return (
    riseAbove(boxesOf(`${feet}, ${choices}, ${controls}`), stack, innerHeight / 2) ??
    riseAbove(boxesOf(likely), stack) ??
    0
  );
}
