import { Component, computed, inject, input, ViewEncapsulation } from '@angular/core';
import { MapPictures } from '../canvas/map-pictures';
import { numberOf } from '../canvas/placement';
import { MapItemBaseService } from '../map-states.service';
import type { Mapsummaryitem } from '../maps.records';
import { elementState } from './element-state';
import { labelSide } from './labelled';
import { shortName } from './object-name';

const usualSize = 100;

export const summarySize = (size: unknown): number => (numberOf(size) > 0 ? numberOf(size) : usualSize);

/** The states of all that is behind an object, as one picture that the server draws. */
@Component({
  selector: 'vtx-map-summary-item',
  template: `
    @if (side() && status()) {
      <img
        [src]="address()"
        [alt]="item().show_label ? '' : label()"
        [width]="size()"
        [height]="size()"
        (error)="pictures.lose($event)"
      />
      <span [style.max-inline-size.px]="isBeside() ? null : size()">{{ item().show_label ? label() : '' }}</span>
    }
  `,
  styleUrl: './labelled.scss',
  encapsulation: ViewEncapsulation.None,
  host: { '[attr.data-label]': 'side()' },
})
export class MapSummaryItemComponent {
  readonly item = input.required<Mapsummaryitem>();
  readonly refreshInterval = input(0);
  protected readonly pictures = inject(MapPictures);
  private readonly service = inject(MapItemBaseService);
  private readonly state = elementState({
    item: this.item,
    refreshInterval: this.refreshInterval,
    read: (item) => this.service.getMapSummaryItem(item),
  });
  protected readonly status = computed(() => {
    const status = this.state.value();
    return status?.allowView ? status : undefined;
  });
  protected readonly size = computed(() => summarySize(this.item().size_x));
  protected readonly side = computed(() => labelSide(this.item().label_possition));
  /** There the name has one row with the icon; above and below it is as wide as that. */
  protected readonly isBeside = computed(() => ['left', 'right'].includes(this.side() ?? ''));
  protected readonly label = computed(() => shortName(this.item().type, this.status()?.data ?? {}));
  protected readonly address = computed(() => {
    const { BitMaskHostState, BitMaskServiceState } = this.status()!.data;
    return this.pictures.shown(this.pictures.summaryIcon(this.size(), BitMaskHostState, BitMaskServiceState));
  });
}
