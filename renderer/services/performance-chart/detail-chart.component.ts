import { Component, computed, input, output, untracked } from '@angular/core';
import { PerfdataDatasource } from '../../shared/charts/performance-data.records';
import { thresholdColour, thresholdRanges } from '../../shared/charts/threshold-ranges';
import { TimeRange } from '../../shared/charts/time-range';
import { PlotSettings, TimePlotComponent } from '../../shared/charts/time-plot.component';
import { detailPlotSettings } from './detail-plot';
import { rangeLabels } from './range-labels';
import { Samples } from './samples';

export interface Drawing {
  datasource: PerfdataDatasource | undefined;
  samples: Samples;
  window: TimeRange;
}

/** One window of time, line and area coloured by the metric's thresholds. Dragging across it selects another window. */
@Component({
  selector: 'vtx-detail-chart',
  imports: [TimePlotComponent],
  template: `
    <vtx-time-plot [settings]="settings()" [data]="data()" [description]="datasource()?.name ?? ''" />
    @if (legend().length > 0) {
      <ul>
        @for (entry of legend(); track entry.label) {
          <li><i [style.background]="entry.colour"></i>{{ entry.label }}</li>
        }
      </ul>
    }
  `,
  styleUrl: './detail-chart.component.scss',
})
export class DetailChartComponent {
  readonly drawing = input.required<Drawing>();
  readonly timezone = input('');
  readonly smooth = input(false);
  readonly showDataPoint = input(false);
  readonly selected = output<TimeRange>();

  // Appended samples leave the data source as it is, and with it the plot
  protected readonly datasource = computed(() => this.drawing().datasource);
  protected readonly legend = computed(() =>
    rangeLabels(thresholdRanges(this.datasource()?.setup)).map(({ state, label }) => ({
      label,
      colour: thresholdColour(state),
    })),
  );
  protected readonly data = computed((): Samples => {
    const { samples, window } = this.drawing();
    // Without samples there would be no axes either
    return samples[0].length > 0
      ? samples
      : [
          [window.start, window.end],
          [null, null],
        ];
  });
  protected readonly settings = computed((): PlotSettings => {
    const settings = {
      datasource: this.datasource(),
      timezone: this.timezone(),
      smooth: this.smooth(),
      showDataPoint: this.showDataPoint(),
      window: () => untracked(this.drawing).window,
      selected: (range: TimeRange) => this.selected.emit(range),
    };
    return (tools) => detailPlotSettings(settings, tools);
  });
}
