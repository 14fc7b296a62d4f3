import type uPlot from 'uplot';
import { PerfdataSeries, PerfdataSetup, ThresholdOrder } from '../../shared/charts/performance-data.records';
import { plotTooltip } from '../../shared/charts/plot-tooltip';
import { thresholdPaint } from '../../shared/charts/threshold-paint';
import { stateAt, thresholdColour, thresholdRanges } from '../../shared/charts/threshold-ranges';
import type { PlotSettings } from '../../shared/charts/time-plot.component';
import type { TimeRange } from '../../shared/charts/time-range';
import { ZoneClock } from '../../shared/charts/zone-clock';

const plainColour = 'rgb(88,86,214)';
const lineWidth = 2;
/** Below this height the curve needs the room of the time labels. */
const leastHeight = 130;

export interface GraphWindow extends TimeRange {
  timezone: string | undefined;
}

/** By its key, or by its place where the map names a number; without a choice it is the first one. */
export function chosenSeries(series: readonly PerfdataSeries[], metric: string | null): PerfdataSeries | undefined {
  if (metric === null || metric === '') return series[0];
  return Number.isNaN(Number(metric))
    ? series.findLast(({ datasource }) => (datasource.metric ?? datasource.name) === metric)
    : series[Number(metric)];
}

/** Times come as ISO texts. */
export function pointsOf({ data }: PerfdataSeries): uPlot.AlignedData {
  const points = Object.entries(data)
    .map(([time, value]): [number, number | null] => [Date.parse(time) / 1000, value])
    .sort(([one], [other]) => one - other);
  return [points.map(([time]) => time), points.map(([, value]) => value)];
}

/** Where a range ends, a line crosses the chart in the colour of the worse side. */
export function limitsOf(setup: PerfdataSetup | undefined): { value: number; state: 'warning' | 'critical' }[] {
  const ranges = thresholdRanges(setup);
  // equal limits leave no range between them, and yet they are one
  if (ranges.length === 0 && setup?.scale?.type === ThresholdOrder.O_W_C && setup.crit?.low != null)
    return [{ value: Number(setup.crit.low), state: 'critical' }];
  return ranges.slice(1).map(({ from, state }, index) => ({
    value: from,
    state: [state, ranges[index]!.state].includes('critical') ? 'critical' : 'warning',
  }));
}

function drawLimits(plot: uPlot, setup: PerfdataSetup | undefined): void {
  const { ctx, bbox } = plot;
  ctx.save();
  ctx.lineWidth = devicePixelRatio;
  for (const { value, state } of limitsOf(setup)) {
    const y = plot.valToPos(value, 'y', true);
    if (y < bbox.top || y > bbox.top + bbox.height) continue;
    ctx.strokeStyle = thresholdColour(state);
    ctx.beginPath();
    ctx.moveTo(bbox.left, y);
    ctx.lineTo(bbox.left + bbox.width, y);
    ctx.stroke();
  }
  ctx.restore();
}

export function graphPlot({ datasource }: PerfdataSeries, window: GraphWindow, height: number): PlotSettings {
  return ({ colours, paths }) => {
    const clock = new ZoneClock(window.timezone);
    const ranges = thresholdRanges(datasource.setup);
    const unit = datasource.setup?.metric?.unit ?? datasource.unit ?? '';
    const withUnit = (value: number): string => `${value} ${unit}`.trimEnd();
    const colourAt = (value: number | null | undefined): string => {
      const state = value == null ? undefined : stateAt(value, ranges);
      return state ? thresholdColour(state) : plainColour;
    };
    const axis: uPlot.Axis = {
      stroke: colours.muted,
      font: `11px ${colours.font}`,
      grid: { stroke: colours.line, width: 1 },
      ticks: { stroke: colours.line, width: 1, size: 4 },
    };
    return {
      legend: { show: false },
      // half of a time's width, for one that ends the hour
      padding: [8, 26, 0, 0],
      scales: { x: { time: false, range: () => [window.start, window.end] } },
      axes: [
        {
          ...axis,
          show: height >= leastHeight,
          size: 26,
          space: 70,
          incrs: [60, 300, 600, 900, 1200, 1800],
          values: (_plot, ticks) => ticks.map((tick) => clock.time(tick * 1000)),
        },
        { ...axis, size: 64, values: (_plot, ticks) => ticks.map(withUnit) },
      ],
      series: [
        {},
        {
          width: lineWidth,
          paths: paths.linear!(),
          stroke: ranges.length > 0 ? thresholdPaint(ranges, 1, lineWidth) : plainColour,
          fill: ranges.length > 0 ? thresholdPaint(ranges, 0.2, lineWidth) : 'rgba(88,86,214,0.2)',
          points: { show: false },
        },
      ],
      cursor: { y: false, drag: { x: false, y: false }, points: { size: 8 } },
      plugins: [
        plotTooltip((plot, index) => {
          const value = plot.data[1]![index];
          return {
            heading: clock.dateAndTime(plot.data[0][index]! * 1000),
            rows: [{ colour: colourAt(value), name: datasource.name, value: value == null ? '–' : withUnit(value) }],
          };
        }),
      ],
      hooks: { draw: [(plot) => drawLimits(plot, datasource.setup)] },
    };
  };
}
