import type { ChartOptions } from '../../../shared/charts/chart.component';

export interface ShownRing {
  name: string;
  count: number;
  colour: string;
}

/** One ring for each count, the first outermost, as long as its share of all objects. */
export function ringOptions(rings: readonly ShownRing[], total: number): ChartOptions {
  const max = total || 10;
  const step = max / 8;
  const inwards = rings.toReversed();
  return {
    animation: false,
    tooltip: { trigger: 'item', formatter: '{b}: {c}', appendTo: 'body' },
    polar: { radius: ['18%', '84%'], center: ['50%', '50%'] },
    angleAxis: {
      type: 'value',
      ...{ min: 0, max, interval: step, startAngle: 90 },
      axisLine: { show: false },
      axisTick: { show: false },
      splitLine: { show: false },
      // The end of the scale meets its start
      axisLabel: {
        fontSize: 10,
        formatter: (value: number) => (value >= max - step / 2 ? '' : `${Math.round(value)}`),
      },
    },
    radiusAxis: { type: 'category', show: false, data: inwards.map(({ name }) => name) },
    series: {
      type: 'bar',
      coordinateSystem: 'polar',
      barWidth: '78%',
      barMinAngle: 2,
      showBackground: true,
      backgroundStyle: { color: 'rgba(140, 140, 150, 0.12)' },
      data: inwards.map(({ name, count, colour }) => ({ name, value: count || '-', itemStyle: { color: colour } })),
    },
  } as ChartOptions;
}
