import { Component, computed, input } from '@angular/core';
import { MapLabelPositions } from '../maps.records';

const directions: Readonly<Record<number, string>> = {
  [MapLabelPositions.TOP]: 'column-reverse',
  [MapLabelPositions.BOTTOM]: 'column',
  [MapLabelPositions.RIGHT]: 'row',
  [MapLabelPositions.LEFT]: 'row-reverse',
};

/** A picture with its name on one of its four sides. At no known side, nothing is drawn. */
@Component({
  selector: 'vtx-labelled',
  template: `
    @if (direction()) {
      <ng-content />
      @if (label()) {
        <span [style.max-inline-size.px]="labelWidth()">{{ label() }}</span>
      }
    }
  `,
  styles: `
    :host {
      align-items: center;
      display: flex;
      gap: var(--vtx-space-1);
      inline-size: max-content;
    }

    span {
      font-size: var(--vtx-text-md);
      line-height: 1.25;
      overflow-wrap: break-word;
      text-align: center;
      text-shadow:
        0 0 3px #fff,
        0 0 3px #fff;
    }
  `,
  host: { '[style.flex-direction]': 'direction()' },
})
export class LabelledComponent {
  /** As the server spells its number or text. */
  readonly position = input<number | string | null>();
  readonly label = input('');
  readonly labelWidth = input<number>();
  protected readonly direction = computed(() => directions[Number(this.position())]);
}
