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

it('goes on with each key where the box that had the focus is drawn no more', async () => {
  const screen = await openScreen(TreeDrawingComponent, { inputs: { evcTree: wide(400), isEditor: true } });
  const { element } = screen;
  const button = element.querySelector<HTMLElement>('[aria-label^="Delete "]')!;
  button.focus();
  for (let presses = 0; presses < 6; presses++)
    await screen.use(document.activeElement!, new KeyboardEvent('keydown', { key: '-', bubbles: true }));
  expect(button.isConnected).toBe(false);
  expect(document.activeElement).toBe(element.querySelector('vtx-drawing-board'));
});

it('shows where somebody is who walks on by keyboard before the drawing has followed', async () => {
  const screen = await openScreen(TreeDrawingComponent, { inputs: { evcTree: wide(40), isEditor: true } });
  const { element } = screen;
  const frame = new DOMRect(200, 100, 1000, 200);
  vi.spyOn(element.querySelector('vtx-drawing-board')!, 'getBoundingClientRect').mockReturnValue(frame);
  const sheet = element.querySelector<HTMLElement>('.sheet')!;
  const drawnAt = (): number => Number(/,(.*?)px/.exec(sheet.style.transform)![1]);
  const begun = drawnAt();
  const buttons = [...element.querySelectorAll<HTMLElement>('[aria-label^="Delete "]')].slice(0, 2);
  for (const [place, button] of buttons.entries()) {
    const top = 600 + place * 100 - begun;
    vi.spyOn(button, 'getBoundingClientRect').mockImplementation(() => new DOMRect(300, top + drawnAt(), 20, 20));
    vi.spyOn(button, 'matches').mockReturnValue(true);
    button.focus();
  }
  await new Promise((done) => setTimeout(done));
  await screen.settle();
  const { top, bottom } = buttons[1]!.getBoundingClientRect();
  expect(top).toBeGreaterThanOrEqual(frame.top);
  expect(bottom).toBeLessThanOrEqual(frame.bottom);
});
