import { expect, it } from 'vitest';
import { heatmapColour } from './heatmap-colour';

it.each([
  [0, 'rgb(173,45,2)'],
  [0.25, 'rgb(193,56,1)'],
  [0.5, 'rgb(214,68,1)'],
  [0.99, 'rgb(254,90,0)'],
  [1, 'rgb(153,204,51)'],
  [1.5, 'rgb(102,178,25)'],
  [2, 'rgb(51,153,0)'],
  [-1, 'rgb(173,45,2)'],
  [7, 'rgb(51,153,0)'],
])('%s', (value, colour) => {
  expect(heatmapColour(value)).toBe(colour);
});
