/** An object's containers, as far as the user may choose them, and those that stay whatever is chosen. */
export interface SplitContainers {
  chosen: number[];
  kept: number[];
}

/**
 * An object stays in its required containers, in those that the user can't see, and, until the choice has been loaded, in
 * all of them.
 */
export function splitContainers(
  stored: readonly number[],
  required: readonly number[],
  offered: readonly { key: number }[] | null,
): SplitContainers {
  // The server writes the same id once as a number and once as a text
  const ids = stored.map(Number);
  const needed = required.map(Number);
  const mayChoose = (id: number): boolean =>
    !needed.includes(id) && Boolean(offered?.some(({ key }) => Number(key) === id));
  return {
    chosen: ids.filter(mayChoose),
    kept: [...new Set([...ids.filter((id) => !mayChoose(id)), ...needed])],
  };
}

export const joinContainers = (...lists: readonly (readonly number[])[]): number[] => [...new Set(lists.flat())];
