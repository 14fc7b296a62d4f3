import { Component, computed, inject, input } from '@angular/core';
import { LoadedNoticeComponent, type ShownValue } from '../../shared/loaders';
import { MapItemTypes } from '../maps.records';
import { MapFreshness } from './element-state';
import { MapItemReloadService } from './map-item-reload.service';
import type { PlacedElement } from './placed-elements';

/** Says since when the states on a map are old, and asks again. */
@Component({
  selector: 'vtx-map-freshness',
  imports: [LoadedNoticeComponent],
  template: `
    @if (since()) {
      <vtx-loaded-notice [of]="states" />
    }
  `,
  host: { style: 'display: contents' },
})
export class MapFreshnessComponent {
  readonly elements = input.required<readonly PlacedElement[]>();
  private readonly freshness = inject(MapFreshness);
  private readonly reloading = inject(MapItemReloadService);
  protected readonly since = computed(() => {
    const hasItems = this.elements().some(({ kind }) => kind.type === MapItemTypes.ITEM);
    const times = [this.freshness.since(), hasItems ? this.reloading.staleSince() : undefined];
    const [oldest] = times.filter((time) => time !== undefined).sort((one, other) => +one - +other);
    return oldest;
  });
  protected readonly states: ShownValue<boolean> = {
    failed: computed(() => true),
    load: () => undefined,
    staleSince: () => this.since(),
    value: computed(() => true),
  };
}
