import { Component, computed, inject, input, linkedSignal } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import type { MapRecord } from '../maps.records';
import { MapPictures } from './map-pictures';
import { numberOf } from './placement';

/** The sheet that a map is drawn on: white in both themes, as the people who drew the map have seen it. */
@Component({
  selector: 'vtx-map-canvas',
  imports: [TranslocoPipe],
  template: `
    @if (background(); as background) {
      @if (isMissing()) {
        <p class="text-danger">{{ '{0} Map background image is not available!!!' | transloco: { '0': '⚠' } }}</p>
      } @else {
        <img
          alt=""
          [src]="background.address"
          [style.margin-inline-start.px]="background.x"
          [style.margin-block-start.px]="background.y"
          [style.inline-size.px]="background.width || null"
          [style.block-size.px]="background.height || null"
          (error)="isMissing.set(true)"
        />
      }
    }
    <ng-content />
  `,
  styleUrl: './map-canvas.component.scss',
  host: { class: 'map-canvas', '[style.min-block-size.px]': 'widgetHeight() || null' },
})
export class MapCanvasComponent {
  readonly map = input.required<MapRecord>();
  /** Of the dashboard's card around it; without one, the map is as high as the window. */
  readonly widgetHeight = input(0);
  private readonly pictures = inject(MapPictures);
  protected readonly background = computed(() => {
    const map = this.map();
    return map.background
      ? {
          address: this.pictures.background(map.background),
          x: numberOf(map.background_x),
          y: numberOf(map.background_y),
          width: Math.max(0, numberOf(map.background_size_x)),
          height: Math.max(0, numberOf(map.background_size_y)),
        }
      : undefined;
  });
  protected readonly isMissing = linkedSignal({ source: () => this.background()?.address, computation: () => false });
}
