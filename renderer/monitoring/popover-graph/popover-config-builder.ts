import type uPlot from 'uplot';
import { PerfdataDatasource } from '../../shared/charts/performance-data.records';
import { thresholdPaint } from '../../shared/charts/threshold-paint';
import { stateAt, ThresholdRange, thresholdColour, thresholdRanges } from '../../shared/charts/threshold-ranges';
import type { PlotOptions, PlotTools } from '../../shared/charts/time-plot.component';
import { ZoneClock } from '../../shared/charts/zone-clock';
import { axisNumbers } from '../gauges/gauge-reading';

export interface SeriesColours {
  stroke: string;
  fill: string;
}

const seriesColour = (red: number, green: number, blue: number): SeriesColours => ({
  stroke: `rgba(${red}, ${green}, ${blue}, 1)`,
  fill: `rgba(${red}, ${green}, ${blue}, 0.2)`,
});
const orange = seriesColour(255, 120, 10);
const seriesColours = [seriesColour(50, 116, 217), seriesColour(0, 200, 81), seriesColour(163, 82, 204), orange];

/** Least tick spacing in seconds, label, then what is added on a new year, month, day, hour, minute and second. */
const timeLabels = [
  [31_536_000, '{YYYY}', null, null, null, null, null, null, 1],
  [2_419_200, '{MMM}', '\n{YYYY}', null, null, null, null, null, 1],
  [86_400, '{M}/{D}', '\n{YYYY}', null, null, null, null, null, 1],
  [3_600, '{h}{aa}', '\n{M}/{D}/{YY}', null, null, null, null, null, 1],
  [60, '{HH}:{mm}', null, null, null, null, null, null, 1],
  [1, ':{ss}', '\n{M}/{D}/{YY} {h}:{mm}{aa}', null, '\n{M}/{D} {h}:{mm}{aa}', null, '\n{h}:{mm}{aa}', null, 1],
  [
    0.001,
    ':{ss}.{fff}',
    '\n{M}/{D}/{YY} {h}:{mm}{aa}',
    null,
    '\n{M}/{D} {h}:{mm}{aa}',
    null,
    '\n{h}:{mm}{aa}',
    null,
    1,
  ],
] as uPlot.Axis.Values;

/** Turns the description of one metric into the settings of one small plot. */
export class PopoverConfigBuilder {
  title = 'Area Chart';
  label = '';
  height = 250;
  width = 350;
  timezone: string | undefined = Intl.DateTimeFormat().resolvedOptions().timeZone;
  lineWidth = 3;
  min: number | null = null;
  max: number | null = null;
  start = 0;
  end = Math.floor(Date.now() / 1000);
  strokeColor = seriesColours[0]!.stroke;
  fillColor = seriesColours[0]!.fill;
  YAxisLabelLength = 50;
  unit = '';
  datasource: PerfdataDatasource | undefined;
  thresholdColors: readonly ThresholdRange[] = [];

  setDatasource(datasource: PerfdataDatasource): void {
    this.datasource = datasource;
  }

  getColorByIndex(index: number): SeriesColours {
    return seriesColours[index] ?? orange;
  }

  getOptions({ colours, paths }: PlotTools): PlotOptions & { width: number; height: number } {
    this.thresholdColors = thresholdRanges(this.datasource?.setup);
    const hasBands = this.thresholdColors.length > 0;
    const axis: uPlot.Axis = {
      stroke: colours.muted,
      font: `11px ${colours.font}`,
      labelFont: `12px ${colours.font}`,
      grid: { stroke: colours.line, width: 1 },
      ticks: { stroke: colours.line, width: 1, size: 4 },
    };
    const clock = new ZoneClock(this.timezone);
    return {
      title: this.title || undefined,
      width: this.width,
      height: this.height,
      legend: { show: false },
      tzDate: (seconds) => clock.localDate(seconds * 1000),
      scales: { x: { time: true, range: this.timeRange }, y: this.valueScale() },
      axes: [
        { ...axis, label: this.label || undefined, values: timeLabels },
        {
          ...axis,
          size: this.YAxisLabelLength,
          values: (_plot, values) => axisNumbers(values).map((value) => `${value} ${this.unit}`.trimEnd()),
        },
      ],
      series: [
        {},
        {
          width: this.lineWidth,
          paths: paths.spline?.(),
          stroke: hasBands ? thresholdPaint(this.thresholdColors, 1, this.lineWidth) : this.strokeColor,
          fill: hasBands ? thresholdPaint(this.thresholdColors, 0.2, this.lineWidth) : this.fillColor,
          points: { show: false },
        },
      ],
      cursor: {
        drag: { x: true, y: false, setScale: true },
        points: { size: 10, width: 2.5, stroke: this.pointColorFn(0.5), fill: this.pointColorFn() },
      },
    };
  }

  /** The colour of the line where the cursor meets it. */
  pointColorFn(alpha?: number): (plot: uPlot, seriesIndex: number) => string {
    return (plot, seriesIndex) => {
      const value = plot.data[seriesIndex]?.[plot.cursor.idxs?.[seriesIndex] ?? -1];
      const state = value == null ? undefined : stateAt(value, this.thresholdColors);
      return state ? thresholdColour(state, alpha) : withAlpha(this.strokeColor, alpha);
    };
  }

  /** Fitted to the samples; a single one says nothing about the time around it. */
  private readonly timeRange = (plot: uPlot, from: number, to: number): uPlot.Range.MinMax =>
    (plot.data[0]?.length ?? 0) > 1 ? [from, to] : [this.start, this.end];

  private valueScale(): uPlot.Scale {
    const { min, max } = this;
    if (min === null || max === null) {
      console.log('PopoverConfigBuilder: min or max value for Y-Axis is null - using default values');
    }
    if (min !== null && max !== null && min < max) return { range: [min, max] };
    return {};
  }
}

function withAlpha(colour: string, alpha: number | undefined): string {
  const [, red, green, blue, own] = /^rgba?\((\d{1,3}), ?(\d{1,3}), ?(\d{1,3})(?:, ?([\d.]+))?\)$/.exec(colour) ?? [];
  return red === undefined ? colour : `rgba(${red}, ${green}, ${blue}, ${alpha ?? own ?? 1})`;
}
