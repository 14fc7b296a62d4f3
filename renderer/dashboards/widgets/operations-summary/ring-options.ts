import type { ChartOptions, ChartSize } from '../../../shared/charts/chart.component';
import { downwards, outwards, Shades } from './shades';

export interface ShownRing {
  name: string;
  count: number;
  shades: Shades;
  look?: 'round' | 'striped';
  isHidden?: boolean;
}

const stripes = {
  symbol: 'rect',
  symbolSize: 1,
  symbolKeepAspect: false,
  dashArrayX: [4, 8],
  dashArrayY: [12, 0],
  rotation: Math.PI / 4,
  color: 'rgba(255,255,255,0.32)',
  backgroundColor: 'transparent',
};

/** How far the rings shrink so that the numbers around them have room, and how large those are. */
export function ringRoom(total: number, { width, height }: ChartSize): { scale: number; fontSize: number } {
  const fontSize = width < 700 ? 9 : 11;
  const digits = Math.floor(Math.log10(Math.max(1, total))) + 1;
  const label = Math.ceil(digits * fontSize * 0.62) + 10;
  const room = Math.min(Math.max(width - 2 * label, 60), Math.max(height - 2 * label, 60)) * 0.92;
  return { scale: Math.min(1, Math.max(0.35, room / (Math.min(width, height) * 0.84))), fontSize };
}

/** One ring for each count, the first outermost, as long as its share of all objects. */
export function ringOptions(
  rings: readonly ShownRing[],
  total: number,
  objects: string,
  size: ChartSize,
): ChartOptions {
  const max = total || 10;
  const step = max / 8;
  const { scale, fontSize } = ringRoom(max, size);
  const percent = (radius: number): string => `${radius * scale}%`;
  return {
    animation: false,
    tooltip: { trigger: 'item', formatter: `{c} ${objects}`, appendTo: 'body', confine: true },
    polar: rings.map((_ring, index) => ({
      radius: [percent(Math.max(11, 75 - 11 * index)), percent(84 - 11 * index)],
      center: ['50%', '50%'],
    })),
    angleAxis: rings.map((_ring, index) => ({
      polarIndex: index,
      type: 'value',
      min: 0,
      max,
      interval: step,
      startAngle: 90,
      axisLine: { show: false },
      axisTick: { show: false },
      splitLine: { show: false },
      axisLabel: {
        show: index === 0,
        margin: 4,
        fontSize,
        // The end of the scale meets its start
        formatter: (value: number) => (value >= max - step / 2 ? '' : `${Math.round(value)}`),
      },
    })),
    radiusAxis: rings.map(({ name }, index) => ({ polarIndex: index, type: 'category', show: false, data: [name] })),
    series: rings.map(({ name, count, shades, look, isHidden }, index) => ({
      type: 'bar',
      coordinateSystem: 'polar',
      polarIndex: index,
      name,
      barWidth: '100%',
      barMinAngle: count > 0 ? 2 : 0,
      showBackground: !isHidden,
      backgroundStyle: { color: 'rgba(140, 140, 150, 0.12)' },
      itemStyle: {
        color: look === 'round' ? outwards(shades) : downwards(shades),
        ...(look === 'striped' && { decal: stripes }),
      },
      data: isHidden ? [] : [{ name, value: count }],
    })),
  };
}
