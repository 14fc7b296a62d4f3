import type { ChartOptions } from '../../../shared/charts/chart.component';
import { valuesOf } from '../../../shared/records';
import type { DetailedSla, HostsOverview } from '../slas.records';

type Translate = (text: string) => string;

const failed = '#CC0000';
const inDanger = '#ffbb33';
const kept = '#00C851';

/** What an agreement has achieved as a whole, beside what is missing. */
export function availabilityPie(availability: number, translate: Translate): ChartOptions {
  const rounded = (value: number): number => Number(value.toFixed(3));
  const label = translate('Availability');
  return {
    title: { text: `${label} ${availability} %`, left: 'center', textStyle: { fontSize: 18, fontWeight: 'normal' } },
    tooltip: { trigger: 'item' },
    legend: { orient: 'vertical', right: 0, top: 'center' },
    series: [
      {
        name: label,
        type: 'pie',
        radius: '50%',
        label: { show: false },
        data: [
          { name: translate('Outage'), value: rounded(100 - availability), itemStyle: { color: '#CC0000ff' } },
          { name: translate('Uptime'), value: rounded(availability), itemStyle: { color: kept } },
        ],
        emphasis: { itemStyle: { shadowBlur: 10, shadowOffsetX: 0, shadowColor: 'rgba(0, 0, 0, 0.5)' } },
      },
    ],
  };
}

type Thresholds = Pick<DetailedSla, 'minimal_availability' | 'warning_threshold'>;

/** A value that equals a threshold is not below it. */
export function barColour(value: number | null | undefined, sla: Thresholds): string {
  if (value === undefined || value === null) return '#000000';
  if (value < Number(sla.minimal_availability)) return failed;
  return value < Number(sla.warning_threshold) ? inDanger : kept;
}

export const cutName = (name: string): string => (name.length > 20 ? `${name.slice(0, 20)}...` : name);

/** A line across the bars, with its value on it. */
const thresholdLine = (
  value: number,
  colour: string,
  background: string,
  position: 'insideEndBottom' | 'insideMiddleBottom',
) => ({
  yAxis: value,
  lineStyle: { color: colour, type: 'solid' as const },
  label: {
    formatter: `${value}%`,
    position,
    color: '#ffffff',
    backgroundColor: background,
    borderRadius: 5,
    padding: [2, 3],
    fontSize: 10,
    // The line lies at the upper edge then, and its label would leave the drawing
    offset: [0, value >= 95 ? 2 : 0],
  },
});

/** The ten hosts that have achieved least, against what was promised. It has always ten places. */
export function worstHostsBar(
  sla: Thresholds & { hostsOverview?: Pick<HostsOverview, 'top10'> },
  translate: Translate,
): ChartOptions {
  const worst = valuesOf(sla.hostsOverview?.top10);
  const hosts = Array.from({ length: 10 }, (_, place) => worst[place]);
  const minimal = Number(sla.minimal_availability);
  const warning = Number(sla.warning_threshold);
  return {
    title: { text: translate('Top 10 hosts with the lowest availability'), left: 'center' },
    grid: { left: '1%', right: '1%', bottom: '1%', containLabel: true },
    xAxis: {
      type: 'category',
      data: hosts.map((host) => host?.name ?? ''),
      axisLabel: { fontSize: 10, rotate: 15, interval: 0, formatter: cutName },
    },
    yAxis: { type: 'value', min: 0, max: 100, axisLabel: { fontSize: 9, formatter: '{value}%' } },
    series: [
      {
        type: 'bar',
        cursor: 'default',
        emphasis: { disabled: true },
        label: { show: true, position: 'top', formatter: '{c}%', fontSize: 9 },
        data: hosts.map((host) => ({
          value: host?.determined_availability,
          itemStyle: { color: barColour(host?.determined_availability, sla) },
        })),
        markLine: {
          symbol: 'none',
          silent: true,
          data: [
            thresholdLine(minimal, '#CC0000aa', failed, 'insideEndBottom'),
            ...(warning ? [thresholdLine(warning, '#ce8905cc', '#E89D10FF', 'insideMiddleBottom')] : []),
          ],
        },
      },
    ],
  };
}
