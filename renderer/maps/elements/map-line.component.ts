import { Component, computed, inject, input } from '@angular/core';
import { lineShape } from '../canvas/placement';
import { MapItemBaseService } from '../map-states.service';
import type { Mapline } from '../maps.records';
import { elementState } from './element-state';
import { lineName } from './object-name';

/** A line in the colour of an object's state, or a black one that stands for no object. */
@Component({
  selector: 'vtx-map-line',
  template: `
    @if (look(); as look) {
      <div
        [class]="look.background"
        [attr.role]="look.label ? 'img' : null"
        [attr.aria-label]="look.label || null"
        [style.inline-size.px]="shape().width"
        [style.right.px]="shape().origin === 'top right' ? 0 : null"
        [style.rotate.deg]="shape().arctan"
        [style.transform-origin]="shape().origin"
      >
        @if (item().show_label) {
          <span>{{ look.label }}</span>
        }
      </div>
    }
  `,
  styles: `
    :host {
      display: block;
      position: relative;
    }

    div {
      block-size: 5px;
      display: flex;
      justify-content: center;
      position: absolute;
      top: 0;
    }

    /* the link around it has no size */
    :host-context(a:focus-visible) div {
      outline: 2px solid var(--vtx-accent);
      outline-offset: 2px;
    }

    /* Whole, also where the line is shorter */
    span {
      color: #1d2430;
      flex: none;
      font-size: var(--vtx-text-sm);
      padding-block-start: 6px;
      white-space: nowrap;
    }

    .bg-color-black {
      background: #000;
    }

    /* Broken, too, and not only red: some can't tell that from green */
    .bg-down,
    .bg-critical {
      background-image: repeating-linear-gradient(90deg, transparent 0 12px, #fff 12px 17px);
    }
  `,
})
export class MapLineComponent {
  readonly item = input.required<Mapline>();
  readonly refreshInterval = input(0);
  private readonly service = inject(MapItemBaseService);
  private readonly state = elementState({
    item: this.item,
    refreshInterval: this.refreshInterval,
    read: (item) => this.service.getMapItem(item),
  });
  protected readonly shape = computed(() => lineShape(this.item()));
  protected readonly look = computed(() => {
    const { type } = this.item();
    if (type === 'stateless') return { background: 'bg-color-black', label: '' };
    const status = this.state.value();
    return status?.allowView
      ? { background: status.data.background ?? '', label: lineName(type, status.data) }
      : undefined;
  });
}
