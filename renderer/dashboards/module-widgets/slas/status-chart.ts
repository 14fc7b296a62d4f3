import type { ChartOptions } from '../../../shared/charts/chart.component';
import type { SlaEntry } from './sla-widget.records';

type Agreement = SlaEntry['slaDetails'];

interface Limit {
  value: number;
  colour: string;
  ground: string;
}

export const limitsOf = ({ minimal_availability, warning_threshold }: Agreement): Limit[] => [
  { value: Number(minimal_availability), colour: '#CC0000aa', ground: '#CC0000' },
  ...(Number(warning_threshold)
    ? [{ value: Number(warning_threshold), colour: '#ce8905cc', ground: '#E89D10FF' }]
    : []),
];

/** A value that stands exactly at a threshold reaches it. */
export function getColor(value: number | null, { minimal_availability, warning_threshold }: Agreement): string {
  if (value === null) return '#000000';
  if (value < Number(minimal_availability)) return '#CC0000';
  return Number(warning_threshold) && value < Number(warning_threshold) ? '#ffbb33' : '#00C851';
}

const dayIn = (timeZone: string | undefined, time: number): string =>
  new Intl.DateTimeFormat('de-DE', { dateStyle: 'medium', ...(timeZone ? { timeZone } : {}) }).format(time);

/** The moment itself, by the desktop's own clock. */
const momentOf = (time: number): string =>
  new Intl.DateTimeFormat('de-DE', { dateStyle: 'medium', timeStyle: 'medium' }).format(time).replace(',', '');

/** Nothing without any value. */
export function statusChart(sla: Agreement, label: string, timeZone: string | undefined): ChartOptions | undefined {
  const log = Object.entries(sla.status_log ?? {})
    .map(([time, value]) => ({ time: Number(time) * 1000, value }))
    .sort((one, other) => one.time - other.time);
  const first = log[0];
  const last = log.at(-1);
  if (!first || !last) return undefined;
  return {
    grid: { top: '10%', left: '1%', right: '10%', bottom: '5%', containLabel: true },
    xAxis: {
      type: 'time',
      min: first.time,
      max: last.time,
      // The labels are days: of a young agreement each would stand there twice
      minInterval: 86_400_000,
      axisLabel: { fontSize: 9, hideOverlap: true, formatter: (time: number) => dayIn(timeZone, time) },
      splitLine: { show: true },
      axisTick: { show: true },
    },
    yAxis: { type: 'value', min: 0, max: 100, axisLabel: { fontSize: 9, formatter: '{value}%' } },
    tooltip: {
      trigger: 'axis',
      appendTo: 'body',
      axisPointer: {
        type: 'cross',
        lineStyle: { color: '#999' },
        crossStyle: { color: '#999' },
        // The tooltip names both values, and a chart of this height has no room for them
        label: { show: false },
      },
      formatter: (shown) =>
        [shown]
          .flat()
          // Not the drawn value: a day without any result has a bar of 0
          .flatMap(({ dataIndex }) => log[dataIndex] ?? [])
          .map(({ time, value }) => `${momentOf(time)} ${value === null ? '-' : `${value}%`}`)
          .join('\n'),
    },
    series: [
      {
        type: 'bar',
        name: label,
        silent: true,
        emphasis: { disabled: true },
        data: log.map(({ time, value }) => ({ value: [time, value ?? 0], itemStyle: { color: getColor(value, sla) } })),
        markLine: {
          symbol: 'none',
          data: limitsOf(sla).map(({ value, colour, ground }, index) => ({
            yAxis: value,
            name: `${value}%`,
            lineStyle: { color: colour, type: 'solid' },
            label: {
              // Most agreements promise nearly 100 %: above such a line there is no room left
              position: `inside${index === 0 ? 'End' : 'Middle'}${value > 80 ? 'Bottom' : 'Top'}`,
              formatter: '{b}',
              fontSize: 10,
              color: '#fff',
              backgroundColor: ground,
              borderRadius: 5,
              padding: [2, 3],
            },
          })),
        },
      },
    ],
  };
}
