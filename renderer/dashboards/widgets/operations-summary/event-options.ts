import type { ObjectKind } from '../../../monitoring/states';
import type { ChartOptions } from '../../../shared/charts/chart.component';
import type { ZoneClock } from '../../../shared/charts/zone-clock';
import type { AffectedObject, OperationsSummary, StatusEventPoint } from './operations-summary.records';

export type Translate = (text: string) => string;

/** Tooltips are text: these signs have their colours with them. */
const marks = { success: '🟢', warning: '🟠', danger: '🔴', secondary: '⚪', other: '🔵' } as const;

const least = 8;
const most = 45;

/** Grows with the root of the number, so that areas compare. */
export function bubbleSize(counts: readonly number[]): (count: number) => number {
  const [low, high] = [Math.sqrt(Math.min(...counts)), Math.sqrt(Math.max(...counts))];
  return (count) =>
    high > low ? least + ((Math.sqrt(count) - low) / (high - low)) * (most - least) : (least + most) / 2;
}

/** The most important objects first; equal ones stay as the server has them. */
export const mostImportant = (objects: readonly AffectedObject[] = []): AffectedObject[] => {
  const priorityOf = ({ hostpriority, servicepriority }: AffectedObject): number =>
    hostpriority ?? servicepriority ?? 0;
  return [...objects].sort((one, other) => priorityOf(other) - priorityOf(one)).slice(0, 10);
};

/** When the states of the last day changed: hours along, minutes up, and a bubble for how many. */
export function eventOptions(
  kind: ObjectKind,
  { buckets, from, to }: Pick<OperationsSummary, 'buckets' | 'from' | 'to'>,
  clock: ZoneClock,
  translate: Translate,
): ChartOptions {
  const lists = kind.states.map((state) => ({ state, points: buckets[state.name as 'down'] ?? [] }));
  const sizeOf = bubbleSize(lists.flatMap(({ points }) => points.map((point) => point[2])));
  const affected = translate(kind.name === 'host' ? 'Affected Hosts' : 'Affected Services');
  const textOf = (point: StatusEventPoint, name: string): string => {
    const objects = mostImportant(point.statusDetails);
    const time = `${clock.time(Date.parse(point[0])).slice(0, 2)}:${String(point[1]).padStart(2, '0')}`;
    return [
      name.toUpperCase(),
      `${translate('Time')}: ${time}`,
      `${translate('Number of events')}: ${point[2]}`,
      ...(objects.length > 0 ? ['', `${affected} (${translate('limit 10')})`] : []),
      ...objects.map((object) => `${marks[kind.states[object.current_state]?.color ?? 'other']} ${object.name}`),
    ].join('\n');
  };
  return {
    animation: false,
    title: { text: translate('24-Hour Status Events'), left: 0, top: 0, textStyle: { fontSize: 13, fontWeight: 600 } },
    legend: { right: 0, top: 0, itemWidth: 10, itemHeight: 10, icon: 'circle' },
    grid: { left: 8, right: 16, top: 44, bottom: 4, containLabel: true },
    tooltip: {
      trigger: 'item',
      appendTo: 'body',
      formatter: ({ data, seriesName }: { data: { point: StatusEventPoint }; seriesName: string }) =>
        textOf(data.point, seriesName),
    },
    xAxis: {
      type: 'time',
      min: from * 1000,
      max: to * 1000,
      splitLine: { show: true },
      axisLabel: { hideOverlap: true, formatter: (instant: number) => clock.time(instant).slice(0, 5) },
    },
    yAxis: {
      type: 'value',
      name: translate('Minute'),
      min: buckets.min,
      max: buckets.max,
      interval: 10,
      minInterval: 1,
    },
    series: lists.map(({ state, points }) => ({
      type: 'scatter',
      name: translate(state.name),
      // A problem is never hidden behind good news
      z: state.value === 0 ? 2 : state.color === 'danger' ? 4 : 3,
      itemStyle: { color: state.hex, opacity: 0.75 },
      data: points.map((point) => ({
        value: [Date.parse(point[0]), point[1], point[2]],
        symbolSize: sizeOf(point[2]),
        point,
      })),
    })),
  } as unknown as ChartOptions;
}
