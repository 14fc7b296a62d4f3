import { expect, it } from 'vitest';
import { EvcTreeDirection } from '../eventcorrelations.records';
import { nothingMisplaced } from '../tree/change-tree';
import { itemsOf } from '../tree/evc-tree';
import { sampleTree } from '../tree/sample-tree';
import { captionsOf } from './captions';
import { boxesOf } from './drawn-boxes';
import { layOut } from './layout';

it('names what is wrong where a whole tree is too small to be read', () => {
  const tree = sampleTree({ id: '10', below: [1, 2] });
  itemsOf(tree[0])[1]!.service.servicestatus = { currentState: 2 };
  itemsOf(tree[1])[0]!.service.servicestatus = { currentState: 1 };
  const boxes = boxesOf(layOut(tree), {
    downtimedServices: 0,
    stateForDowntimedService: 3,
    stateForDisabledService: 3,
    highlightHostId: 0,
    highlightServiceId: 2,
    isEditor: false,
    misplaced: nothingMisplaced,
  });
  const texts = (scale: number): string[] =>
    captionsOf(boxes, EvcTreeDirection.RIGHT_TO_LEFT, scale).map(({ text }) => text);
  expect(texts(0.3)).toEqual(['service 1010', 'host/service 2']);
  expect(texts(1)).toEqual([]);
  const [, sought] = captionsOf(boxes, EvcTreeDirection.RIGHT_TO_LEFT, 0.3);
  expect(sought!.classes).toContain('highlighted');
});
