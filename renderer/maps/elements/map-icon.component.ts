import { Component, computed, inject, input } from '@angular/core';
import { MapPictures } from '../canvas/map-pictures';
import type { Mapicon } from '../maps.records';

@Component({
  selector: 'vtx-map-icon',
  template: `<img draggable="false" alt="" [src]="address()" (error)="pictures.lose($event)" />`,
  styles: 'img { display: block; }',
})
export class MapIconComponent {
  readonly item = input.required<Mapicon>();
  protected readonly pictures = inject(MapPictures);
  protected readonly address = computed(() => this.pictures.shown(this.pictures.icon(this.item().icon)));
}
