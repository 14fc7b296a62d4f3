type LeaveOut<Item> = (items: readonly Item[], start: number, end: number) => readonly Item[];

/**
 * The shortest list that still shows something: leaves out ever smaller parts, as long as that goes. `tries` limits how
 * often it looks.
 */
export async function shorten<Item>(
  items: readonly Item[],
  stillShows: (items: readonly Item[]) => Promise<boolean>,
  tries: number,
  leaveOut: LeaveOut<Item> = (all, start, end) => [...all.slice(0, start), ...all.slice(end)],
): Promise<readonly Item[]> {
  let shortest = items;
  let left = tries;
  for (let size = Math.ceil(items.length / 2); size >= 1; size = size === 1 ? 0 : Math.ceil(size / 2)) {
    // From the end: what comes last rests on what came before
    for (let end = shortest.length; end > 0 && left > 0; end -= size) {
      const shorter = leaveOut(shortest, Math.max(0, end - size), end);
      if (shorter.length >= shortest.length) continue;
      left--;
      if (await stillShows(shorter)) shortest = shorter;
    }
  }
  return shortest;
}
