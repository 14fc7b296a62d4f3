import { expect, it } from 'vitest';
import type { MapDrawing } from '../maps.records';
import { placedElements } from './placed-elements';

it('draws plain lines above those with a state, and outputs above the other gadgets', () => {
  const Maplines = ['stateless', 'host'].map((type, id) => ({ id, type, object_id: 1 }));
  const Mapgadgets = ['ServiceOutput', 'unheard of', 'Tacho'].map((gadget, id) => ({ id, gadget }));
  const placed = placedElements({ Mapgadgets, Maplines } as unknown as MapDrawing, 0);
  expect(placed.map(({ key }) => key)).toEqual(['Maplines 1', 'Maplines 0', 'Mapgadgets 2', 'Mapgadgets 0']);
});
