import type { EvcTree, EvcTreeItem, EvcVService } from '../eventcorrelations.records';
import { noScores, vServiceKey } from './evc-tree';
import { thresholdsOf } from './operators';

/** For tests. A virtual service is written as its id and what is below it; numbers are real services. */
export type Branch = number | ({ id: string; operator?: string; below: readonly Branch[] } & Partial<EvcTreeItem>);

export const realService = (id: number, parent_id: string | null = null): EvcTreeItem => ({
  id: `s${id}`,
  parent_id,
  service_id: id,
  operator: null,
  service: {
    id,
    name: `service ${id}`,
    servicename: `service ${id}`,
    servicetemplate_id: 1,
    disabled: 0,
    service_type: 1,
    host: { id: 1, name: 'host' },
    servicestatus: { currentState: 0 },
  },
});

export const virtualService = (id: string, parent_id: string | null = null): EvcTreeItem => ({
  ...realService(Number(id.replace(/\D/g, '')) + 1000, parent_id),
  id,
  operator: 'and',
  usedBy: [],
});

export function sampleTree(...roots: readonly Branch[]): EvcTree {
  const layers: Record<string, EvcTreeItem[]>[] = [];
  const heightOf = (branch: Branch): number =>
    typeof branch === 'number' ? 0 : 1 + Math.max(...branch.below.map(heightOf));
  const place = (branch: Branch, parent: string | null): void => {
    const height = heightOf(branch);
    while (layers.length <= height) layers.push({});
    let item: EvcTreeItem;
    if (typeof branch === 'number') item = realService(branch, parent);
    else {
      const { below, ...fields } = branch;
      item = { ...virtualService(branch.id, parent), ...fields };
      for (const child of below) place(child, branch.id);
    }
    const key = parent ?? vServiceKey(item.id);
    (layers[height]![key] ??= []).push(item);
  };
  for (const root of roots) place(root, null);
  return layers;
}

export const sampleForm = (fields: Partial<EvcVService>, evc: Partial<EvcVService['current_evc']>): EvcVService => ({
  ...thresholdsOf({}),
  ...noScores,
  servicename: 'new',
  servicetemplate_id: 5,
  service_ids: [],
  operator: null,
  operator_modifier: 0,
  ...fields,
  current_evc: { id: 1, layerIndex: 0, mode: 'add', service_scores: [], ...evc },
});

/** What stands where, layer by layer: "12: s1 s2". */
export const groupsOf = (tree: EvcTree): string[][] =>
  tree.map((layer) => Object.entries(layer).map(([key, items]) => `${key}: ${items.map(({ id }) => id).join(' ')}`));
