import { Component, computed, input, ViewEncapsulation } from '@angular/core';
import type { MapElement } from '../maps.records';
import { placeOf } from './placement';

/** The place of one element on the canvas. What it shows stands inside; on a link, a click leads to its object. */
@Component({
  selector: 'vtx-map-item-base, a.vtx-map-element',
  template: '<ng-content />',
  encapsulation: ViewEncapsulation.None,
  styles: `
    .map-canvas > .vtx-map-element {
      border-radius: var(--vtx-radius-sm);
      color: inherit;
      position: absolute;
      text-decoration: none;
    }
  `,
  host: { class: 'vtx-map-element', '[attr.style]': 'place()' },
})
export class MapItemBaseComponent {
  readonly item = input.required<MapElement>();
  /** In one piece: three styles of their own are noticeably slower for a thousand elements. */
  protected readonly place = computed(() => {
    const { x, y, layer } = placeOf(this.item());
    return `left: ${x}px; top: ${y}px; z-index: ${layer}`;
  });
}
