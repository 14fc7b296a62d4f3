import { computed, signal } from '@angular/core';
import { type Chosen, type Entry, keyOf, keysOf, optionsIn, valueFieldOf } from './entries';

const longestTime = 1000;

/** Something is chosen that is no option. */
export function hasStrangers(options: readonly Entry[], chosen: Chosen, field = valueFieldOf(options)): boolean {
  const offered = new Set(optionsIn(options).map((option) => String(keyOf(option, field))));
  return keysOf(chosen).some((key) => !offered.has(String(key)));
}

/** New options are there, and their select drops what is none any more. One that isn't shown drops nothing. */
export class Sorting {
  private readonly hasBegun = signal(false);
  readonly lasts = computed(() => this.hasBegun() && this.isUnsorted());

  constructor(private readonly isUnsorted: () => boolean) {}

  begin(): void {
    this.hasBegun.set(true);
    setTimeout(() => this.hasBegun.set(false), longestTime);
  }
}
