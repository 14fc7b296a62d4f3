export type Lamp = 'red' | 'yellow' | 'green';

/** The drawing's size in its own units; the element's size scales it. */
export const width = 60;
export const height = 150;

const lightRadius = Math.floor((width * 17) / 60);
const lightDiameter = 2 * lightRadius + 2;
const lightPadding = Math.ceil((height - 3 * lightDiameter) / 4);

export const lampGeometry = {
  radius: lightRadius,
  circleX: Math.floor(width / 2),
  red: lightPadding + lightRadius,
  yellow: lightDiameter + 2 * lightPadding + lightRadius,
  green: 2 * lightDiameter + 3 * lightPadding + lightRadius,
};

const litLamps: readonly (readonly Lamp[])[] = [['green'], ['yellow'], ['red'], ['red', 'yellow', 'green']];

/** The lamps of a service's state: an unknown one lights all, none at all lights no lamp. */
export const lampsOf = (state: number | null | undefined): readonly Lamp[] => litLamps[state ?? -1] ?? [];
