import { computed, inject, Injectable, signal } from '@angular/core';
import type { Loaded, ShownValue } from '../../shared/loaders';
import { MapItemTypes } from '../maps.records';
import { MapItemReloadService } from './map-item-reload.service';
import type { PlacedElement } from './placed-elements';

export function oldest(times: readonly (Date | undefined)[]): Date | undefined {
  const known = times.filter((time) => time !== undefined).map(Number);
  return known.length > 0 ? new Date(Math.min(...known)) : undefined;
}

/** Shows a thing whose age is told elsewhere, together with that of others. */
export const withoutAge = <Value>(thing: Loaded<Value>): ShownValue<Value> => ({
  failed: computed(() => thing.failed() && thing.value() === undefined),
  failure: thing.failure,
  load: () => thing.load(),
  staleSince: () => undefined,
  value: thing.value,
});

/** Since when the states on one map are old. A wall that shows yesterday's green must say so. */
@Injectable()
export class MapFreshness {
  private readonly reloading = inject(MapItemReloadService);
  /** Changed in place: a thousand elements can grow old at once. */
  private readonly stale = new Map<object, Date>();
  private readonly changes = signal(0);

  /** Without a time the element is up to date again. */
  note(element: object, since: Date | undefined): void {
    if (since) this.stale.set(element, since);
    else if (!this.stale.delete(element)) return;
    this.changes.update((count) => count + 1);
  }

  sinceOf(elements: readonly PlacedElement[]): Date | undefined {
    this.changes();
    const hasItems = elements.some(({ kind }) => kind.type === MapItemTypes.ITEM);
    return oldest([...this.stale.values(), hasItems ? this.reloading.staleSince() : undefined]);
  }
}
