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

interface Arc {
  angles: object;
  polar: object;
  barWidth: string;
  track: unknown;
}

const half = (innerRadius: string): Arc => ({
  angles: { startAngle: 180, endAngle: 0 },
  polar: { radius: [innerRadius, '65%'], center: ['50%', '40%'] },
  barWidth: '70%',
  track: trackColour,
});

const full = (innerRadius: number): Arc => ({
  angles: { startAngle: 270 },
  polar: { radius: [innerRadius, '80%'] },
  barWidth: '50%',
  track: 'rgba(180, 180, 180, 0.1)',
});

/** One ring for each state over half a circle or a whole one, the good state outermost. */
export function statePieOptions(shares: readonly StateShare[], isFullCircle = false): ChartOptions {
  const rings = shares.toReversed();
  const isHost = shares.length === 3;
  const arc = isFullCircle ? full(isHost ? 30 : 20) : half(isHost ? '35%' : '30%');
  return {
    animation: false,
    tooltip: { trigger: 'item', formatter: '{b} ({c}%)', appendTo: 'body' },
    angleAxis: { show: false, type: 'value', min: 0, max: 100, ...arc.angles },
    radiusAxis: { show: false, type: 'category', data: rings.map((ring) => ring.name) },
    polar: arc.polar,
    series: {
      type: 'bar',
      coordinateSystem: 'polar',
      barWidth: arc.barWidth,
      showBackground: true,
      backgroundStyle: { color: arc.track, borderRadius: [5, 5, 0, 0] },
      data: rings.map(({ state, name, percentage }) => ({
        name,
        value: percentage,
        itemStyle: { color: ringColour(state.color), ...(state.color === 'success' && goodRingBorder) },
      })),
    },
  } as ChartOptions;
}
