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

it('stays where it is when somebody deletes a box by keyboard before it has followed them there', async () => {
  const screen = await openScreen(TreeDrawingComponent, { inputs: { evcTree: wide(2), isEditor: true } });
  const { element } = screen;
  const board = element.querySelector('vtx-drawing-board')!;
  vi.spyOn(board, 'getBoundingClientRect').mockReturnValue(new DOMRect(200, 100, 1000, 600));
  const sheet = element.querySelector<HTMLElement>('.sheet')!;
  const place = sheet.style.transform;
  const button = element.querySelector<HTMLElement>('[aria-label^="Delete "]')!;
  vi.spyOn(button, 'matches').mockReturnValue(true);
  button.focus();
  button.remove();
  await new Promise((done) => setTimeout(done));
  await screen.settle();
  expect(sheet.style.transform).toBe(place);
});
