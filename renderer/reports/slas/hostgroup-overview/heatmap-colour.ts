type Colour = readonly [number, number, number];

const bands: readonly { from: Colour; to: Colour }[] = [
  { from: [173, 45, 2], to: [255, 91, 0] },
  { from: [153, 204, 51], to: [51, 153, 0] },
];

/** Red to orange below 1, where an agreement is broken; yellow-green to green from 1 to 2, where it is kept. */
export function heatmapColour(value: number): string {
  const within = Math.min(2, Math.max(0, value));
  const place = within < 1 ? 0 : 1;
  const { from, to } = bands[place]!;
  const channels = from.map((start, channel) => Math.floor(start + (to[channel]! - start) * (within - place)));
  return `rgb(${channels.join(',')})`;
}

/** Letters that are readable on it. */
export const heatmapInk = (value: number): string => (value < 0.5 ? '#ffffff' : '#14240b');
