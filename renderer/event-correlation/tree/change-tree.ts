import type {
  EvcLayer,
  EvcServiceScore,
  EvcTree,
  EvcTreeItem,
  EvcUser,
  EvcVService,
} from '../eventcorrelations.records';
import { findItem, itemsOf, optionKey, parked, scoresOf, vServiceKey } from './evc-tree';
import { getOperatorString, isScoreOperator, thresholdsOf } from './operators';

/** A layer's groups with some replaced; one without items goes. New ones stand last, as far as they are no numbers. */
function withGroups(layer: EvcLayer | undefined, groups: EvcLayer): EvcLayer {
  return Object.fromEntries(Object.entries({ ...layer, ...groups }).filter(([, items]) => items.length > 0));
}

const withLayer = (tree: EvcTree, index: number, layer: EvcLayer): EvcTree =>
  index < tree.length ? tree.map((former, place) => (place === index ? layer : former)) : [...tree, layer];

const withParent = (items: readonly EvcTreeItem[], parent_id: string): EvcTreeItem[] =>
  items.map((item) => ({ ...item, parent_id }));

/** What the score matrix says about the children of one virtual service. */
function withScores(tree: EvcTree, layerIndex: number, parent: string, form: EvcVService): EvcTree {
  const rows = new Map(form.current_evc.service_scores.map((row): [string, EvcServiceScore] => [row.vService_id, row]));
  const children = tree[layerIndex]?.[parent];
  if (!isScoreOperator(form.operator) || rows.size === 0 || !children) return tree;
  const scored = children.map((item) => {
    const row = rows.get(optionKey(item, layerIndex));
    return row ? { ...item, ...scoresOf(row) } : item;
  });
  return withLayer(tree, layerIndex, withGroups(tree[layerIndex], { [parent]: scored }));
}

/** Moves parked items below a virtual service, behind the children that it has. */
function adopt(layer: EvcLayer | undefined, parent: string, keys: readonly string[]): EvcLayer {
  const groups: Record<string, readonly EvcTreeItem[]> = { ...layer };
  const moved = keys.filter((key) => key !== parent).flatMap((key) => groups[key] ?? []);
  for (const key of keys) if (key !== parent) delete groups[key];
  return withGroups(groups, { [parent]: [...(groups[parent] ?? []), ...withParent(moved, parent)] });
}

/** Takes over a new virtual service as the server has made it, with its children below it. */
export function addVirtualService(
  tree: EvcTree,
  updates: Readonly<Record<string, EvcLayer>>,
  form: EvcVService,
): EvcTree {
  const childLayer = form.current_evc.layerIndex;
  let changed = tree;
  for (const [index, groups] of Object.entries(updates)) {
    const layerIndex = Number(index);
    const firsts = Object.entries(groups).flatMap(([key, [first]]) => (first ? [{ key, item: first }] : []));
    const added =
      layerIndex === 0
        ? Object.fromEntries(Object.entries(groups).map(([key, items]) => [key, withParent(items, key)]))
        : Object.fromEntries(firsts.map(({ key, item }) => [key, [{ ...item, usedBy: [] }]]));
    changed = withLayer(changed, layerIndex, withGroups(changed[layerIndex], added));
    if (layerIndex === 0) continue;
    for (const { item } of firsts) {
      if (!updates['0'] && childLayer > 0) {
        changed = withLayer(changed, childLayer, adopt(changed[childLayer], item.id, form.service_ids));
      }
      changed = withScores(changed, childLayer, item.id, form);
    }
  }
  return changed;
}

/** Changes a virtual service and its children. Nothing when it isn't there any more. */
export function editVirtualService(
  tree: EvcTree,
  services: readonly EvcTreeItem[],
  form: EvcVService,
): EvcTree | undefined {
  const { layerIndex, evc_node_id = '', old_service_ids = [] } = form.current_evc;
  const former = findItem(tree[layerIndex], evc_node_id);
  if (!former) return undefined;
  const item: EvcTreeItem = {
    ...former,
    ...thresholdsOf(form),
    ...scoresOf(form),
    operator: getOperatorString(form.operator, form.operator_modifier, former.operator),
    service: {
      ...former.service,
      name: form.servicename,
      servicename: form.servicename,
      servicetemplate_id: form.servicetemplate_id,
    },
  };
  const own = Object.fromEntries(
    Object.entries(tree[layerIndex] ?? {}).map(([key, items]) => [
      key,
      items.map((other) => (other === former ? item : other)),
    ]),
  );
  const changed = withLayer(tree, layerIndex, own);
  const childLayer = layerIndex - 1;
  const children = changed[childLayer];
  const layer =
    childLayer === 0
      ? withGroups(children, children?.[item.id] ? { [item.id]: withParent(services, item.id) } : {})
      : exchange(children, item.id, form.service_ids, old_service_ids);
  return withScores(withLayer(changed, childLayer, layer), childLayer, item.id, form);
}

/** Virtual services that were chosen join the children, those that were taken out are parked. */
function exchange(
  layer: EvcLayer | undefined,
  parent: string,
  chosen: readonly string[],
  former: readonly string[],
): EvcLayer {
  const added = chosen.filter((key) => !former.includes(key));
  const removed = former.filter((key) => !chosen.includes(key));
  const joined = adopt(layer, parent, added);
  const children = joined[parent] ?? [];
  const isRemoved = (item: EvcTreeItem): boolean => removed.includes(vServiceKey(item.id));
  return withGroups(joined, {
    [parent]: children.filter((item) => !isRemoved(item)),
    ...Object.fromEntries(children.filter(isRemoved).map((item) => [vServiceKey(item.id), [parked(item)]])),
  });
}

function withoutItem(tree: EvcTree, layerIndex: number, id: string): EvcTree {
  const found = findItem(tree[layerIndex], id);
  if (!found) return tree;
  let changed = tree;
  if (layerIndex === 1) {
    const services = withGroups(tree[0], { [id]: [] });
    if (Object.keys(services).length === 0) return [];
    changed = withLayer(tree, 0, services);
  }
  const layer = changed[layerIndex] ?? {};
  const key = Object.keys(layer).find((group) => layer[group]?.includes(found)) ?? '';
  const siblings = (layer[key] ?? []).filter((item) => item !== found);
  const rest = withGroups(layer, { [key]: siblings });
  if (Object.keys(rest).length === 0) return changed.slice(0, layerIndex);
  changed = withLayer(changed, layerIndex, rest);
  return siblings.length > 0 || found.parent_id === null
    ? changed
    : withoutItem(changed, layerIndex + 1, found.parent_id);
}

/** Items whose parent is gone stand alone on their layer, ready to be chosen again. */
export function parkOrphans(tree: EvcTree): EvcTree {
  return tree.map((layer, index) => {
    const parents = new Set(itemsOf(tree[index + 1]).map(({ id }) => id));
    const groups = Object.entries(layer);
    const orphans = groups.filter(([key]) => !parents.has(key)).flatMap(([, items]) => items);
    return Object.fromEntries([
      ...groups.filter(([key]) => parents.has(key)),
      ...orphans.map((item) => [vServiceKey(item.id), [parked(item)]]),
    ]) as EvcLayer;
  });
}

export interface Deletion {
  tree: EvcTree;
  /** Virtual services that something outside the tree uses: with these nothing is deleted. */
  inUse: readonly { name: string; users: readonly string[] }[];
}

const nameOf = (user: EvcUser): string => (typeof user === 'string' ? user : (user.name ?? user.message ?? ''));

/** Deletes a virtual service, and each one above it that would be left without children. */
export function deleteVirtualService(tree: EvcTree, layerIndex: number, id: string): Deletion {
  const changed = parkOrphans(withoutItem(tree, layerIndex, id));
  const left = new Set(changed.slice(1).flatMap((layer) => itemsOf(layer).map((item) => item.id)));
  const inUse = tree
    .slice(1)
    .flatMap(itemsOf)
    .filter((item) => !left.has(item.id) && (item.usedBy?.length ?? 0) > 0)
    .map(({ service, usedBy = [] }) => ({ name: service.servicename, users: usedBy.map(nameOf).filter(Boolean) }));
  return inUse.length > 0 ? { tree, inUse } : { tree: changed, inUse };
}

export interface Misplaced {
  items: ReadonlySet<string>;
  layers: ReadonlySet<number>;
}

export const nothingMisplaced: Misplaced = { items: new Set(), layers: new Set() };

/** What keeps a tree from being saved: items without a parent, and a top that isn't the one result. */
export function misplacedIn(tree: EvcTree): Misplaced {
  const top = tree.length - 1;
  const found = tree.map((layer, index) => {
    const hasSeveralResults = index === top && Object.keys(layer).length > 1;
    return itemsOf(layer).filter((item) => hasSeveralResults || (item.parent_id === null && index !== top));
  });
  return {
    items: new Set(found.flatMap((items) => items.map(({ id }) => id))),
    layers: new Set(found.flatMap((items, index) => (items.length > 0 ? [index] : []))),
  };
}
