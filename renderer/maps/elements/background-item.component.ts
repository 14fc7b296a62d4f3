import { Component, computed, inject, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { MapPictures } from '../canvas/map-pictures';
import { numberOf } from '../canvas/placement';
import type { BackgroundItem } from '../maps.records';

/** The background while it is moved and resized like any other element. */
@Component({
  selector: 'vtx-background-item',
  imports: [TranslocoPipe],
  template: `
    @if (pictures.isMissing(address())) {
      <p class="text-danger">{{ '{0} Map background image is not available!!!' | transloco: { '0': '⚠' } }}</p>
    } @else {
      <img
        alt=""
        draggable="false"
        [src]="address()"
        [style.inline-size.px]="width() || null"
        [style.block-size.px]="height() || null"
        (error)="pictures.lose($event)"
      />
    }
  `,
  styles: `
    img {
      display: block;
      max-inline-size: none;
    }
  `,
})
export class BackgroundItemComponent {
  readonly item = input.required<BackgroundItem>();
  protected readonly pictures = inject(MapPictures);
  protected readonly address = computed(() => this.pictures.background(this.item().background));
  protected readonly width = computed(() => Math.max(0, numberOf(this.item().size_x)));
  protected readonly height = computed(() => Math.max(0, numberOf(this.item().size_y)));
}
