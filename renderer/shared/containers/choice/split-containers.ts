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
  const mayChoose = (id: number): boolean =>
    !required.includes(id) && Boolean(offered?.some(({ key }) => Number(key) === id));
  return {
    chosen: stored.filter(mayChoose),
    kept: [...new Set([...stored.filter((id) => !mayChoose(id)), ...required])],
  };
}

export const joinContainers = (...lists: readonly (readonly number[])[]): number[] => [...new Set(lists.flat())];
