import type { ObjectKind, ObjectState } from '../../../monitoring/states';

/** Two ends of a gradient. */
export type Shades = readonly [from: string, to: string];

export const stateShades: Record<ObjectState['color'], Shades> = {
  success: ['#00C851', '#019737'],
  warning: ['#ffbb33', '#dda42d'],
  danger: ['#CC0000', '#ba0101'],
  secondary: ['#6b7785', '#5b6470'],
};

const hostTiles: Partial<Record<ObjectState['color'], Shades>> = {
  success: ['#00C851', '#00a342'],
  danger: ['#CC0000', '#a30000'],
  secondary: ['#6b7785', '#566170'],
};

/** A state that nobody knows looks like an unknown one. */
export const tileShades = (kind: ObjectKind, { color }: Pick<ObjectState, 'color'> = { color: 'secondary' }): Shades =>
  (kind.name === 'host' && hostTiles[color]) || stateShades[color];

const stops = (shades: Shades): object[] => shades.map((color, offset) => ({ offset, color }));

export const downwards = (shades: Shades): object => ({
  type: 'linear',
  x: 0,
  y: 0,
  x2: 0,
  y2: 1,
  colorStops: stops(shades),
});

/** As a ball is lit from above. */
export const outwards = (shades: Shades): object => ({
  type: 'radial',
  x: 0.4,
  y: 0.3,
  r: 1,
  colorStops: stops(shades),
});
