/**
 * The shortest list that still shows something: leaves out ever smaller parts, as long as that goes. `tries` limits how
 * often it looks.
 */
export async function shorten<Item>(
  items: readonly Item[],
  stillShows: (items: readonly Item[]) => Promise<boolean>,
  tries = 60,
): Promise<readonly Item[]> {
  let shortest = items;
  let left = tries;
  for (let size = Math.ceil(items.length / 2); size >= 1; size = size === 1 ? 0 : Math.ceil(size / 2)) {
    // From the end: what comes last rests on what came before
    for (let start = shortest.length - size; start > -size && left > 0; start -= size) {
      const shorter = shortest.filter((_, place) => place < start || place >= start + size);
      if (shorter.length === shortest.length) continue;
      left--;
      if (await stillShows(shorter)) shortest = shorter;
    }
  }
  return shortest;
}
