import { EvcTree, EvcTreeDirection, EvcTreeItem } from '../eventcorrelations.records';
import { childrenOf, itemsOf } from '../tree/evc-tree';

/** Boxes have these sizes, so that all places are found before anything is drawn. */
export const sizes = { service: 220, operator: 76, height: 40 } as const;
const gaps = { layers: 36, rows: 6, columns: 16 } as const;
/** In the editor each layer lies on a ground of its own: how far that reaches beyond its boxes, and its head above them. */
export const ground = { margin: 15, head: 44 } as const;

export interface PlacedItem {
  /** The item's id, for an operator with "_operator" behind it. */
  id: string;
  type: 'service' | 'operator';
  item: EvcTreeItem;
  layerIndex: number;
  x: number;
  y: number;
  width: number;
}

/** From a box to the one below it in the tree. */
export interface PlacedLine {
  /** Whose state it shows: a failing service's way to the result can be followed. */
  child: EvcTreeItem;
  from: readonly [x: number, y: number];
  to: readonly [x: number, y: number];
}

export interface Layout {
  items: readonly PlacedItem[];
  lines: readonly PlacedLine[];
  isHorizontal: boolean;
  width: number;
  height: number;
  /** Where each layer's services begin, along the way from the real services to the result. */
  layers: readonly number[];
}

/** Each branch has rows of its own, so that lines never cross; a virtual service stands in the middle of its children. */
function rowsOf(tree: EvcTree): { rows: Map<EvcTreeItem, number>; count: number } {
  const rows = new Map<EvcTreeItem, number>();
  let count = 0;
  const place = (item: EvcTreeItem, layerIndex: number): number => {
    const known = rows.get(item);
    if (known !== undefined) return known;
    const below = childrenOf(tree, layerIndex, item.id).map((child) => place(child, layerIndex - 1));
    const row = below.length > 0 ? (below[0]! + below.at(-1)!) / 2 : count++;
    rows.set(item, row);
    return row;
  };
  // What stands alone on a lower layer follows below the tree
  for (let index = tree.length - 1; index >= 0; index--) for (const item of itemsOf(tree[index])) place(item, index);
  return { rows, count };
}

/** Places every service of a tree, and the operator of each virtual one between it and its children. */
export function layOut(tree: EvcTree, direction = EvcTreeDirection.RIGHT_TO_LEFT): Layout {
  const isHorizontal = direction === EvcTreeDirection.RIGHT_TO_LEFT || direction === EvcTreeDirection.LEFT_TO_RIGHT;
  const isReversed = direction === EvcTreeDirection.LEFT_TO_RIGHT || direction === EvcTreeDirection.TOP_TO_BOTTOM;
  const { rows, count } = rowsOf(tree);
  const lengthOf = (type: PlacedItem['type']): number => (isHorizontal ? sizes[type] : sizes.height);
  const pitch = lengthOf('service') + lengthOf('operator') + 2 * gaps.layers;
  const rowPitch = isHorizontal ? sizes.height + gaps.rows : sizes.service + gaps.columns;
  const length = Math.max(0, tree.length - 1) * pitch + lengthOf('service');
  const breadth = Math.max(1, count) * rowPitch - (isHorizontal ? gaps.rows : gaps.columns);

  const placed = (item: EvcTreeItem, layerIndex: number, type: PlacedItem['type']): PlacedItem => {
    const start = layerIndex * pitch - (type === 'operator' ? gaps.layers + lengthOf('operator') : 0);
    const along = isReversed ? length - start - lengthOf(type) : start;
    const across = rows.get(item)! * rowPitch;
    const width = sizes[type];
    const place = isHorizontal ? { x: along, y: across } : { x: across + (sizes.service - width) / 2, y: along };
    return { id: type === 'operator' ? `${item.id}_operator` : item.id, type, item, layerIndex, width, ...place };
  };
  /** Where a line ends at a box: towards the result, or towards the real services. */
  const end = ({ x, y, width }: PlacedItem, isTowardsResult: boolean): readonly [number, number] => {
    const isFar = isTowardsResult !== isReversed;
    return isHorizontal ? [isFar ? x + width : x, y + sizes.height / 2] : [x + width / 2, isFar ? y + sizes.height : y];
  };

  const items: PlacedItem[] = [];
  const lines: PlacedLine[] = [];
  const connect = (parent: PlacedItem, box: PlacedItem): void => {
    lines.push({ child: box.item, from: end(parent, false), to: end(box, true) });
  };
  const operators = new Map<string, PlacedItem>();
  for (let index = tree.length - 1; index >= 0; index--) {
    const current = new Map<string, PlacedItem>();
    for (const item of itemsOf(tree[index])) {
      const service = placed(item, index, 'service');
      items.push(service);
      const parent = item.parent_id === null ? undefined : operators.get(item.parent_id);
      if (parent) connect(parent, service);
      if (item.operator === null || item.operator === undefined) {
        current.set(item.id, service);
        continue;
      }
      const operator = placed(item, index, 'operator');
      items.push(operator);
      connect(service, operator);
      current.set(item.id, operator);
    }
    operators.clear();
    for (const [id, box] of current) operators.set(id, box);
  }
  const layers = tree.map((_, index) => (isReversed ? length - index * pitch - lengthOf('service') : index * pitch));
  const size = isHorizontal ? { width: length, height: breadth } : { width: breadth, height: length };
  return { items, lines, isHorizontal, layers, ...size };
}

/** The same with room for the grounds of the layers. */
export function withGrounds(layout: Layout): Layout {
  const { margin, head } = ground;
  const moved = ([x, y]: readonly [number, number]): readonly [number, number] => [x + margin, y + head + margin];
  return {
    ...layout,
    items: layout.items.map((item) => ({ ...item, x: item.x + margin, y: item.y + head + margin })),
    lines: layout.lines.map(({ child, from, to }) => ({ child, from: moved(from), to: moved(to) })),
    // Without any services there is the place for the first ones
    layers: layout.layers.length > 0 ? layout.layers.map((start) => start + margin) : [2 * margin],
    width: layout.width + 2 * margin,
    height: layout.height + head + 2 * margin,
  };
}
