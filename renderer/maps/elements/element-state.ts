import { computed, effect, inject, Injectable, signal, untracked } from '@angular/core';
import type { Observable } from 'rxjs';
import { Loaded } from '../../shared/loaders';
import type { ObjectOnMap } from '../map-states.service';

/** Since when the states on one map are old. A wall that shows yesterday's green must say so. */
@Injectable()
export class MapFreshness {
  private readonly stale = signal<ReadonlyMap<object, Date>>(new Map());
  readonly since = computed(() => {
    const times = [...this.stale().values()].map(Number);
    return times.length > 0 ? new Date(Math.min(...times)) : undefined;
  });

  /** Without a time the element is up to date again. */
  note(element: object, since: Date | undefined): void {
    if (!since && !this.stale().has(element)) return;
    this.stale.update((stale) => {
      const next = new Map(stale);
      if (since) next.set(element, since);
      else next.delete(element);
      return next;
    });
  }
}

export interface ElementStateOptions<Answer> {
  item: () => ObjectOnMap;
  /** Milliseconds; 0 asks once. */
  refreshInterval: () => number;
  read: (item: ObjectOnMap) => Observable<Answer>;
}

/** What one element shows: asked for at once and for each other object, then as often as the map wants it. */
export function elementState<Answer>({ item, refreshInterval, read }: ElementStateOptions<Answer>): Loaded<Answer> {
  const state = new Loaded({ load: () => read(untracked(item)) });
  const freshness = inject(MapFreshness);
  // a map that is read again brings new records of the same objects
  const object = computed(() => `${item().type} ${item().object_id}`);
  effect(() => {
    const isRead = !object().startsWith('stateless');
    untracked(() => {
      state.clear();
      if (isRead) state.poll();
    });
  });
  effect(() => state.pollEvery(object().startsWith('stateless') ? 0 : refreshInterval()));
  effect((onCleanup) => {
    const since = state.staleSince();
    untracked(() => freshness.note(state, since));
    onCleanup(() => freshness.note(state, undefined));
  });
  return state;
}
