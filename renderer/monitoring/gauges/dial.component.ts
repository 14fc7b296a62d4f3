import { Component, computed, input } from '@angular/core';
import { injectChartSurface } from '../../shared/charts/chart-surface';
import type { PerfdataSetup } from '../../shared/charts/performance-data.records';
import { thresholdColour } from '../../shared/charts/threshold-ranges';
import { drawDial } from './dial';
import { dialReading } from './gauge-reading';

/** A metric's value on a round scale with a needle. It fills its element: give that a width and a height. */
@Component({
  selector: 'vtx-dial',
  templateUrl: './dial.component.html',
  styleUrl: './dial.component.scss',
  host: { role: 'img', '[attr.aria-label]': 'description()' },
})
export class DialComponent {
  readonly setup = input.required<PerfdataSetup>();
  /** The name of the service, where the dial has to carry it. */
  readonly label = input('');
  /** Draws values from -100 to 0 as such, where a highest value of 0 else means that nobody knows it. */
  readonly endsAtZero = input(false);
  private readonly surface = injectChartSurface();
  private readonly reading = computed(() => dialReading(this.setup(), this.endsAtZero()));
  protected readonly drawing = computed(() => {
    const size = this.surface.size();
    return size && drawDial(this.reading(), size, this.label());
  });
  protected readonly description = computed(() => {
    const { name, value, unit } = this.reading();
    return `${this.label() ? `${this.label()}: ` : ''}${name} ${value} ${unit}`.trim();
  });
  protected readonly colour = thresholdColour;
}
