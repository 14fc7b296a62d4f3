import { computed, type Signal, signal, untracked } from '@angular/core';
import type { SelectValue } from './select-value';

/** A select in which a typed name is being looked for, or was missed. */
export interface SeekingSelect {
  readonly value: Signal<SelectValue>;
  readonly tell: () => void;
  readonly beginAgain: () => void;
}

const seeking = signal<ReadonlySet<SeekingSelect>>(new Set());

const isAny = (fits: (value: SelectValue) => boolean): Signal<boolean> =>
  computed(() => [...seeking()].some(({ value }) => fits(value())));

/**
 * For whatever acts on what is chosen: as long as a typed name is being looked for, that would be the former choice. A name that is
 * missed stops a save once, which says so; the next one goes without it.
 */
export const awaitedNames = {
  loading: isAny(({ names }) => names.length > 0),
  failed: isAny(({ missed }) => missed !== undefined),
  forgetMissed: (): void => seeking().forEach((select) => select.tell()),
  /** What they were typed for has gone, such as a filter that was reset: they are no part of the next one. */
  giveUp: (): void => untracked(seeking).forEach((select) => select.beginAgain()),
};

/** What lacks another choice itself decides on nothing yet. */
const decides = ({ names, offer }: SelectValue): boolean => names.length > 0 && !offer.lacksChoice;

export const isDeciding = isAny(decides);

/** Somebody has typed a name elsewhere just before: what can be chosen here may be decided by that. */
export function followsNames(select: SeekingSelect): boolean {
  const all = [...seeking()];
  const place = all.indexOf(select);
  const before = place < 0 ? all : all.slice(0, place);
  return before.some(({ value }) => decides(value()));
}

export function announce(select: SeekingSelect, { names, missed }: Pick<SelectValue, 'missed' | 'names'>): void {
  const isSeeking = names.length > 0 || missed !== undefined;
  if (isSeeking === seeking().has(select)) return;
  const selects = new Set(seeking());
  if (isSeeking) selects.add(select);
  else selects.delete(select);
  seeking.set(selects);
}
