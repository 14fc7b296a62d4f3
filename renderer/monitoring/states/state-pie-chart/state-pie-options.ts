import type { ObjectState } from '..';
import type { ChartOptions } from '../../../shared/charts/chart.component';

const gradients: Record<ObjectState['color'], readonly [string, string]> = {
  success: ['#00bc4c', '#039a3f'],
  warning: ['#ffbb33', '#ffbb33'],
  danger: ['#CC0000', '#c0022e'],
  secondary: ['#6b737c', '#4f555a'],
};

const ringColour = (color: ObjectState['color']): object => ({
  type: 'linear',
  x: 0.5,
  y: 0.5,
  x2: 1.5,
  y2: 1.5,
  colorStops: gradients[color].map((shade, index) => ({ offset: index === 0 ? 0.1 : 1, color: shade })),
});

const goodRingBorder = { borderColor: gradients.success[1], borderWidth: 1 };

const trackColour = {
  type: 'linear',
  x: 0,
  y: 0,
  x2: 0,
  y2: 1,
  colorStops: [
    { offset: 0.1, color: '#cccccc19' },
    { offset: 0.5, color: 'transparent' },
  ],
};

export interface StateShare {
  state: ObjectState;
  name: string;
  percentage: number;
}

/** What the server sends may be short, empty or text. */
export function percentagesOf(given: readonly unknown[] | null | undefined, count: number): number[] {
  return Array.from({ length: count }, (_, index) => Number(given?.[index]) || 0);
}

/** One ring for each state over half a circle, the good state outermost. */
export function statePieOptions(shares: readonly StateShare[], innerRadius: string): ChartOptions {
  const rings = shares.toReversed();
  return {
    animation: false,
    tooltip: { trigger: 'item', formatter: '{b} ({c}%)', appendTo: 'body' },
    angleAxis: { show: false, type: 'value', min: 0, max: 100, startAngle: 180, endAngle: 0 },
    radiusAxis: { show: false, type: 'category', data: rings.map((ring) => ring.name) },
    polar: { radius: [innerRadius, '65%'], center: ['50%', '40%'] },
    series: {
      type: 'bar',
      coordinateSystem: 'polar',
      barWidth: '70%',
      showBackground: true,
      backgroundStyle: { color: trackColour, borderRadius: [5, 5, 0, 0] },
      data: rings.map(({ state, name, percentage }) => ({
        name,
        value: percentage,
        itemStyle: { color: ringColour(state.color), ...(state.color === 'success' && goodRingBorder) },
      })),
    },
  } as ChartOptions;
}
