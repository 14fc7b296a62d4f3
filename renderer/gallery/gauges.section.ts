import { Component } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { CylinderComponent } from '../monitoring/gauges/cylinder.component';
import { DialComponent } from '../monitoring/gauges/dial.component';
import { TrafficlightSvgComponent } from '../monitoring/gauges/trafficlight-svg.component';
import { PerfdataSetup, ThresholdOrder } from '../shared/charts/performance-data.records';

type Limits = [low: number | null, high: number | null];

const setup = (
  type: ThresholdOrder,
  value: number,
  warn: Limits = [null, null],
  crit: Limits = [null, null],
  [min, max]: Limits = [0, 100],
  unit = '%',
  name = 'load1',
): PerfdataSetup => ({
  scale: { min, max, type },
  metric: { value, unit, name },
  warn: { low: warn[0], high: warn[1] },
  crit: { low: crit[0], high: crit[1] },
});

const samples: readonly { setup: PerfdataSetup; state: number | null; label?: string }[] = [
  { setup: setup(ThresholdOrder.O_W_C, 42, [60, null], [80, null]), state: 0 },
  {
    setup: setup(ThresholdOrder.C_W_O, 27.5, [40, null], [20, null], [0, 100], '%', 'free'),
    state: 1,
    label: 'db-01/Disk /srv',
  },
  { setup: setup(ThresholdOrder.C_W_O_W_C, 31.25, [18, 26], [10, 30], [0, 50], '°C', 'temperature'), state: 2 },
  { setup: setup(ThresholdOrder.O_W_C_W_O, 3, [2, 6], [3, 5], [0, 7], '', 'sessions'), state: 2 },
  {
    setup: setup(ThresholdOrder.O, 0.35, undefined, undefined, [0, 1], 'ms', 'rta'),
    state: 3,
    label: 'router-frankfurt-2.example.com/Ping',
  },
  {
    setup: setup(
      ThresholdOrder.O_W,
      6871947673,
      [6e9, null],
      undefined,
      [0, 8589934592],
      'B',
      'memory_used_by_applications',
    ),
    state: 1,
  },
  { setup: setup(ThresholdOrder.O, 0, undefined, undefined, [null, null], '%', 'cpu'), state: null },
];

/** The gauges in their states and sizes. */
@Component({
  selector: 'vtx-gallery-gauges',
  imports: [CylinderComponent, DialComponent, FormsModule, TrafficlightSvgComponent],
  template: `
    <label>Size <input type="range" min="100" max="800" step="20" [(ngModel)]="size" /> {{ size }} px</label>
    <div class="shelf">
      @for (sample of samples; track $index) {
        <div class="card" [style.width.px]="size" [style.height.px]="size">
          <vtx-dial [setup]="sample.setup" [label]="sample.label ?? ''" />
        </div>
      }
    </div>
    <div class="shelf">
      @for (sample of samples; track $index) {
        <div class="card" [style.width.px]="size" [style.height.px]="size">
          <vtx-cylinder [setup]="sample.setup" [currentState]="sample.state" [label]="sample.label ?? ''" />
        </div>
      }
    </div>
    <div class="shelf">
      @for (sample of samples; track $index) {
        <div class="card" [style.width.px]="size" [style.height.px]="size">
          <vtx-trafficlight-svg
            [id]="'sample-' + $index"
            [currentState]="sample.state"
            [isFlapping]="$index === 2"
            [showLabel]="!!sample.label"
            [label]="sample.label ?? ''"
          />
        </div>
      }
    </div>
    <div class="shelf">
      @for (side of [80, 100, 140, 300]; track side) {
        <div class="card" [style.width.px]="side" [style.height.px]="side">
          <vtx-dial [setup]="samples[2]!.setup" />
        </div>
        <div class="card" [style.width.px]="side" [style.height.px]="side * 1.5">
          <vtx-cylinder [setup]="samples[2]!.setup" [currentState]="2" [label]="side > 100 ? 'db-01/Disk /srv' : ''" />
        </div>
      }
    </div>
  `,
  styles: `
    :host {
      display: grid;
      gap: 1rem;
    }

    .shelf {
      align-items: start;
      display: flex;
      flex-wrap: wrap;
      gap: 1rem;
    }
  `,
})
export class GaugesSection {
  protected readonly samples = samples;
  protected size = 200;
}
