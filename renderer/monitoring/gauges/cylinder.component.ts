import { Component, computed, input } from '@angular/core';
import { injectChartSurface, type Size } from '../../shared/charts/chart-surface';
import type { PerfdataSetup } from '../../shared/charts/performance-data.records';
import { cylinderValue, drawCylinder } from './cylinder';
import { cylinderReading } from './gauge-reading';
import { getStateColor, liquidColours } from './liquid-colours';

let count = 0;

/** Elements begin between two pixels: what is measured can be one off. */
const isNearly = (one?: Size, other?: Size): boolean =>
  one === other ||
  (!!one && !!other && Math.abs(one.width - other.width) <= 1 && Math.abs(one.height - other.height) <= 1);

/** A metric's value as the level of a liquid in the colour of the service's state. It fills its element. */
@Component({
  selector: 'vtx-cylinder',
  templateUrl: './cylinder.component.html',
  styleUrl: './cylinder.component.scss',
  host: { role: 'img', '[attr.aria-label]': 'description()' },
})
export class CylinderComponent {
  readonly setup = input.required<PerfdataSetup>();
  readonly currentState = input<number | null>();
  /** The name of the service, where the drawing has to carry it. */
  readonly label = input('');
  /** Keeps the gradients of several cylinders apart. */
  readonly id = input<string | number>(`own-${++count}`);
  /** Of its element, where that is known: then nobody has to wait for a measurement. */
  readonly room = input<Size>();
  /** The surface moves, for which the page is painted sixty times a second. */
  readonly moves = input(true);
  private readonly surface = injectChartSurface();
  private readonly size = computed(() => this.surface.size() ?? this.room(), { equal: isNearly });
  private readonly reading = computed(() => cylinderReading(this.setup()));
  protected readonly drawing = computed(() => {
    const size = this.size();
    return size && drawCylinder(this.reading(), size, this.label());
  });
  protected readonly colour = computed(() => getStateColor(this.currentState()));
  protected readonly gradients = computed(() => [
    { id: `fade${this.colour()}_${this.id()}`, stops: liquidColours[this.colour()].body },
    { id: `fadeDark${this.colour()}_${this.id()}`, stops: liquidColours[this.colour()].surface },
  ]);
  protected readonly description = computed(() =>
    `${this.label() ? `${this.label()}: ` : ''}${this.reading().name} ${cylinderValue(this.reading())}`.trim(),
  );
}
