import { booleanAttribute, Component, computed, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import type uPlot from 'uplot';
import { PerfdataSeries } from '../../shared/charts/performance-data.records';
import { TimeRange } from '../../shared/charts/time-range';
import { PlotSettings, TimePlotComponent } from '../../shared/charts/time-plot.component';
import { ChartLoaderComponent } from '../../shared/loaders';
import { PopoverConfigBuilder } from './popover-config-builder';

export interface PopoverGraphDetails extends TimeRange {
  series: PerfdataSeries[];
}

interface Graph {
  name: string;
  settings: PlotSettings;
  data: uPlot.AlignedData;
}

/** Up to four metrics as small plots, or a placeholder while there is no answer. */
@Component({
  selector: 'vtx-popover-graphs',
  imports: [ChartLoaderComponent, TimePlotComponent, TranslocoPipe],
  template: `
    @for (graph of graphs(); track $index) {
      <figure>
        <figcaption>{{ graph.name }}</figcaption>
        <vtx-time-plot [settings]="graph.settings" [data]="graph.data" [description]="graph.name" />
      </figure>
    }
    @if (!details()) {
      <vtx-chart-loader />
    } @else if (graphs().length === 0) {
      <p>{{ 'Not enough data to display chart.' | transloco }}</p>
    }
  `,
  styleUrl: './popover-graphs.component.scss',
  host: { '[class.is-single]': '(details()?.series?.length ?? 1) < 2' },
})
export class PopoverGraphsComponent {
  readonly details = input<PopoverGraphDetails>();
  readonly timezone = input<string>();
  /** Numbers without their unit, on an axis that fits them: for sources whose units can be long words. */
  readonly bare = input(false, { transform: booleanAttribute });
  protected readonly graphs = computed(() => {
    const details = this.details();
    const series = (details?.series ?? []).map((one) => (this.bare() ? bareSeries(one) : one));
    return series.map((one, index) => graphOf(one, index, details!, this.timezone()));
  });
}

const bareSeries = ({ datasource, data }: PerfdataSeries): PerfdataSeries => ({
  datasource: { ...datasource, unit: '', min: null, max: null },
  data,
});

function graphOf({ datasource, data }: PerfdataSeries, index: number, range: TimeRange, timezone?: string): Graph {
  const times = Object.keys(data)
    .map(Number)
    .sort((one, other) => one - other);
  const settings: PlotSettings = (tools) => {
    const builder = new PopoverConfigBuilder();
    const { stroke, fill } = builder.getColorByIndex(index);
    builder.setDatasource(datasource);
    const scale = datasource.setup?.scale;
    Object.assign(builder, {
      title: '',
      lineWidth: 2,
      timezone: timezone ?? builder.timezone,
      start: range.start,
      end: range.end,
      YAxisLabelLength: 100,
      strokeColor: stroke,
      fillColor: fill,
      min: datasource.min === null ? null : (scale?.min ?? null),
      max: datasource.max === null ? null : (scale?.max ?? null),
      unit: datasource.unit || '',
    });
    return builder.getOptions(tools);
  };
  return { name: datasource.name, settings, data: [times, times.map((time) => data[time] ?? null)] };
}
