import { beforeEach, expect, it, vi } from 'vitest';
import { openScreen } from '../../testing/screen';
import type { EvcTree } from '../eventcorrelations.records';
import { itemsOf } from '../tree/evc-tree';
import { Branch, sampleTree } from '../tree/sample-tree';
import { TreeDrawingComponent } from './tree-drawing.component';

/** The test's page has no layout: every frame is as large as this. */
beforeEach(() => {
  const contentRect = { width: 1000, height: 600 };
  vi.stubGlobal(
    'ResizeObserver',
    class {
      constructor(private readonly tell: (entries: object[]) => void) {}
      observe(): void {
        this.tell([{ contentRect }]);
      }
      disconnect(): void {}
    },
  );
});

const wide = (count: number): EvcTree => {
  const parts = Array.from({ length: count }, (_, place): Branch => ({ id: String(place + 1000), below: [place + 1] }));
  return sampleTree({ id: '10', below: parts });
};

it.each([
  [40, 40 * 3 + 2, 40 * 3 + 2],
  [400, 50, 400],
])('draws all of a small tree, and of one with %s parts what is in sight', async (count, least, most) => {
  const { element } = await openScreen(TreeDrawingComponent, { inputs: { evcTree: wide(count) } });
  const boxes = element.querySelectorAll('.box').length;
  expect(boxes).toBeGreaterThanOrEqual(least);
  expect(boxes).toBeLessThanOrEqual(most);
});

it('marks what is highlighted, and leads editors to what can be changed', async () => {
  const tree = wide(2);
  const [first] = itemsOf(tree[0]);
  first!.service.host = { id: 5, name: 'db' };
  const { element } = await openScreen(TreeDrawingComponent, {
    inputs: { evcTree: tree, highlightHostId: 5, isEditor: true },
  });
  const highlighted = [...element.querySelectorAll('.highlighted')].map((box) => box.textContent.trim());
  expect(highlighted).toHaveLength(1);
  expect(highlighted[0]).toContain('db');
  expect(element.querySelectorAll('[aria-label^="Edit "]')).toHaveLength(3);
});
