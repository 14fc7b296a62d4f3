import { Component, computed, input } from '@angular/core';
import { CylinderComponent } from '../../monitoring/gauges/cylinder.component';
import { DialComponent } from '../../monitoring/gauges/dial.component';
import { TrafficlightSvgComponent } from '../../monitoring/gauges/trafficlight-svg.component';
import { numberOf } from '../canvas/placement';
import type { Mapgadget } from '../maps.records';
import { fillSetup, gadgetSize, gadgetState } from './gadget-state';

const box = { '[style.inline-size.px]': 'size().width', '[style.block-size.px]': 'size().height' };
const styles = ':host { display: block; }';

/** Nothing on it tells an old light from a new one: while no answer comes, there is none. */
@Component({
  selector: 'vtx-trafficlight-item',
  imports: [TrafficlightSvgComponent],
  template: `
    @if (gadget.isAllowed() && !gadget.hasFailed()) {
      <vtx-trafficlight-svg
        [id]="'map-' + item().id"
        [currentState]="gadget.currentState()"
        [isFlapping]="gadget.data()?.Servicestatus?.isFlapping === true"
        [showLabel]="item().show_label"
        [label]="gadget.label()"
      />
    }
  `,
  styles,
  host: box,
})
export class TrafficlightItemComponent {
  readonly item = input.required<Mapgadget>();
  readonly refreshInterval = input(0);
  protected readonly gadget = gadgetState(this);
  protected readonly size = computed(() => gadgetSize(this.item(), { width: 60, height: 150 }));
}

/** Maps hang on walls day and night: nothing on it moves. */
@Component({
  selector: 'vtx-cylinder-item',
  imports: [CylinderComponent],
  template: `
    @if (setup(); as setup) {
      <vtx-cylinder
        [id]="'map-' + item().id"
        [setup]="setup"
        [currentState]="gadget.currentState()"
        [label]="item().show_label ? gadget.label() : ''"
        [moves]="false"
      />
    }
  `,
  styles,
  host: box,
})
export class CylinderItemComponent {
  readonly item = input.required<Mapgadget>();
  readonly refreshInterval = input(0);
  protected readonly gadget = gadgetState(this);
  protected readonly setup = computed(() => {
    const metric = this.gadget.isAllowed() ? this.gadget.lastMetric().metric : undefined;
    return metric && fillSetup(metric[1]);
  });
  protected readonly size = computed(() => gadgetSize(this.item(), { width: 80, height: 125 }));
}

@Component({
  selector: 'vtx-tacho-item',
  imports: [DialComponent],
  template: `
    @if (gadget.isAllowed()) {
      <vtx-dial [endsAtZero]="true" [setup]="gadget.setup()" [label]="item().show_label ? gadget.label() : ''" />
    }
  `,
  styles,
  host: box,
})
export class TachoItemComponent {
  readonly item = input.required<Mapgadget>();
  readonly refreshInterval = input(0);
  protected readonly gadget = gadgetState(this);
  /** A square, as high as the map says. */
  protected readonly size = computed(() => {
    const { size_x, size_y } = this.item();
    const side = [size_y, size_x].map(numberOf).find((length) => length > 0) ?? 200;
    return { width: side, height: side };
  });
}
