import { Component, computed, input } from '@angular/core';
import { LoadedNoticeComponent, type ShownValue } from '../../shared/loaders';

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
  readonly since = input.required<Date | undefined>();
  protected readonly states: ShownValue<boolean> = {
    failed: computed(() => true),
    load: () => undefined,
    staleSince: () => this.since(),
    value: computed(() => true),
  };
}
