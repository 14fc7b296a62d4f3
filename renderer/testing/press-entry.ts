import type { ListedEntry } from '../shared/controls/select/listed-entries';
import type { SelectControl } from '../shared/controls/select/select-control';

let presses = 0;

export const entryOf = <Bound>(select: SelectControl<Bound>, value: unknown): ListedEntry | undefined =>
  select['offer']().entries.find((entry) => entry.value === value);

/** Presses an entry of a select, unless it isn't offered. Long after the last press: no double click. */
export function pressEntry<Bound>(select: SelectControl<Bound>, value: unknown): void {
  const entry = entryOf(select, value);
  if (entry) select['act']('pressed', { entry, time: new Event('click').timeStamp + ++presses * 1_000 });
}
