import { Component, inject, input, linkedSignal } from '@angular/core';
import { MapPictures, missingPicture } from '../canvas/map-pictures';
import type { Mapicon } from '../maps.records';

@Component({
  selector: 'vtx-map-icon',
  template: `<img draggable="false" alt="" [src]="address()" (error)="address.set(missing)" />`,
  styles: 'img { display: block; }',
})
export class MapIconComponent {
  readonly item = input.required<Mapicon>();
  private readonly pictures = inject(MapPictures);
  protected readonly missing = missingPicture;
  protected readonly address = linkedSignal(() => this.pictures.icon(this.item().icon));
}
