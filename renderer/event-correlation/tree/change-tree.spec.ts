import { describe, expect, it } from 'vitest';
import {
  EventcorrelationOperators,
  EvcLayer,
  EvcScores,
  EvcTree,
  EvcTreeItem,
  ServerId,
} from '../eventcorrelations.records';
import { scoreSum } from '../edit/virtual-service-form';
import { addVirtualService, deleteVirtualService, editVirtualService, misplacedIn, parkOrphans } from './change-tree';
import { findItem, itemsOf, readLayer, readTree, sentTree } from './evc-tree';
import { groupsOf, realService, sampleForm, sampleTree, virtualService } from './sample-tree';

const { AND, MIN, SCORESCLALARGREATER } = EventcorrelationOperators;
const score = (vService_id: string, score_warning: number) => ({
  vService_id,
  score_warning,
  display_name: '',
  score_critical: null,
  score_unknown: 9,
});
/** Every item stands in the group of its parent, and that parent one layer up. */
function expectSound(tree: EvcTree): void {
  tree.forEach((layer, index) => {
    for (const [key, items] of Object.entries(layer)) {
      expect(items.length).toBeGreaterThan(0);
      for (const item of items) expect(key).toBe(item.parent_id ?? `${item.id}_vService`);
      if (items[0]?.parent_id) expect(findItem(tree[index + 1], key)).toBeDefined();
    }
  });
}

const shop = sampleTree({
  id: '30',
  below: [
    {
      id: '20',
      below: [
        { id: '10', below: [1, 2] },
        { id: '11', below: [3] },
      ],
    },
    { id: '21', below: [{ id: '12', below: [4, 5, 6] }] },
  ],
});

describe('ids', () => {
  it('are one type inside, and go back as the server has them', () => {
    const sent: EvcLayer<ServerId>[] = [
      { 12: [{ ...realService(1), id: 7, parent_id: 12 }] },
      { '12_vService': [{ ...virtualService('12'), id: 12 }] },
    ];
    const read = readTree(sent);
    expect(itemsOf(read[0])[0]).toMatchObject({ id: '7', parent_id: '12' });
    expect(sentTree(read)).toEqual(sent);
    expect(readTree({ 0: sent[0]!, 1: sent[1]! })).toEqual(read);
  });

  it('come with scores that can be added, whatever the server writes them as', () => {
    const item = { ...realService(1), score_warning: '5.00', operator_warning_min: '' } as unknown as EvcTreeItem;
    const [read] = itemsOf(readLayer({ 12: [item] }));
    expect(read).toMatchObject({ score_warning: 5, operator_warning_min: null });
    expect(scoreSum([read!, read!] as EvcScores[], 'warning')).toBe(10);
  });

  it('are walked as whole numbers first, then as they were added', () => {
    const groups = { 12: [realService(1)], 3: [realService(2)], '7_vService': [realService(3)], x: [realService(4)] };
    expect(itemsOf(readLayer(groups)).map(({ service_id }) => service_id)).toEqual([2, 1, 3, 4]);
  });
});

describe('a new virtual service', () => {
  it('comes with its real services, and their scores', () => {
    const updates = { 0: { 40: [realService(7), realService(8)] }, 1: { '40_vService': [virtualService('40')] } };
    const form = sampleForm(
      { operator: SCORESCLALARGREATER, service_ids: ['7', '8'] },
      { service_scores: [score('8', 3)] },
    );
    for (const start of [[], shop]) {
      const tree = addVirtualService(start, updates, form);
      expectSound(tree);
      expect(tree[0]?.['40']?.map((item) => item.score_warning)).toEqual([undefined, 3]);
      expect(tree[1]?.['40_vService']).toMatchObject([{ id: '40', usedBy: [] }]);
    }
  });

  it('takes parked ones below it and opens a new top layer', () => {
    const parts = sampleTree({ id: '10', below: [1] }, { id: '11', below: [2] }, { id: '12', below: [3] });
    const form = sampleForm(
      { operator: SCORESCLALARGREATER, service_ids: ['12_vService', 'gone_vService', '10_vService'] },
      { layerIndex: 1, service_scores: [score('10_vService', 4)] },
    );
    const tree = addVirtualService(parts, { 2: { '40_vService': [virtualService('40')] } }, form);
    expectSound(tree);
    expect(groupsOf(tree).slice(1)).toEqual([['40: 12 10', '11_vService: 11'], ['40_vService: 40']]);
    expect(tree[1]?.['40']?.[1]).toMatchObject({ score_warning: 4, score_unknown: 9 });
    expect(groupsOf(parts)[1]).toHaveLength(3);
  });
});

describe('an edited virtual service', () => {
  it('has new values and, on the first layer, the services that the server names', () => {
    const form = sampleForm(
      { operator: MIN, operator_modifier: 2, operator_warning_min: 5, servicename: 'database' },
      { mode: 'edit', layerIndex: 1, evc_node_id: '10' },
    );
    const tree = editVirtualService(shop, [realService(2), realService(9)], form)!;
    expectSound(tree);
    expect(findItem(tree[1], '10')).toMatchObject({
      operator: 'min2',
      operator_warning_min: 5,
      parent_id: '20',
      service: { name: 'database', servicename: 'database', servicetemplate_id: 5, host: { name: 'host' } },
    });
    expect(groupsOf(tree)[0]).toEqual(['10: s2 s9', '11: s3', '12: s4 s5 s6']);
  });

  it('parks the children that it lost and takes in those that it gained', () => {
    const scored = sampleTree(
      {
        id: '20',
        below: [
          { id: '10', below: [1], score_warning: 3 },
          { id: '11', below: [2], score_warning: 4 },
        ],
      },
      { id: '21', below: [{ id: '12', below: [3] }] },
    );
    const loose = deleteVirtualService(scored, 2, '21').tree;
    const form = sampleForm(
      { operator: AND, service_ids: ['12_vService', '11_vService'] },
      { mode: 'edit', layerIndex: 2, evc_node_id: '20', old_service_ids: ['10_vService', '11_vService'] },
    );
    const tree = editVirtualService(loose, [], form)!;
    expectSound(tree);
    expect(groupsOf(tree)[1]).toEqual(['20: 11 12', '10_vService: 10']);
    expect(tree[1]?.['10_vService']?.[0]?.score_warning).toBeNull();
    expect(tree[1]?.['20']?.[0]?.score_warning).toBe(4);
  });

  it('may be gone by now', () => {
    expect(editVirtualService(shop, [], sampleForm({}, { layerIndex: 2, evc_node_id: '10' }))).toBeUndefined();
  });
});

describe('deleting', () => {
  const twins = {
    id: '20',
    below: [
      { id: '10', below: [1] },
      { id: '11', below: [2] },
    ],
  };
  it.each([
    ['one of two keeps their parent', sampleTree(twins), 1, '10', [['11: s2'], ['20: 11'], ['20_vService: 20']]],
    [
      'the last child takes its parents along',
      shop,
      1,
      '12',
      [['10: s1 s2', '11: s3'], ['20: 10 11'], ['30: 20'], ['30_vService: 30']],
    ],
    ['the only one empties the tree', sampleTree({ id: '20', below: [{ id: '10', below: [1] }] }), 1, '10', []],
    [
      'a layer of its own cuts the tree there',
      shop,
      3,
      '30',
      [
        ['10: s1 s2', '11: s3', '12: s4 s5 s6'],
        ['20: 10 11', '21: 12'],
        ['20_vService: 20', '21_vService: 21'],
      ],
    ],
    [
      'the middle leaves its children parked',
      shop,
      2,
      '20',
      [
        ['10: s1 s2', '11: s3', '12: s4 s5 s6'],
        ['21: 12', '10_vService: 10', '11_vService: 11'],
        ['30: 21'],
        ['30_vService: 30'],
      ],
    ],
    ['what is not there changes nothing', shop, 1, '20', groupsOf(shop)],
  ])('%s', (_, tree, layerIndex, id, groups) => {
    const { tree: left, inUse } = deleteVirtualService(tree, layerIndex, id);
    expect(groupsOf(left)).toEqual(groups);
    expect(inUse).toEqual([]);
    expectSound(left);
  });

  it('is refused as a whole when it would reach one that is in use', () => {
    const other = { id: '21', below: [{ id: '12', below: [3] }] };
    const used = (usedBy: EvcTreeItem['usedBy']) =>
      sampleTree({ id: '30', below: [{ id: '20', usedBy, below: [{ id: '10', below: [1] }] }, other] });
    const tree = used([{ name: 'Shop map' }, 'Monthly report', {}]);
    const deletion = deleteVirtualService(tree, 1, '10');
    expect(deletion.tree).toBe(tree);
    expect(deletion.inUse).toEqual([{ name: 'service 1020', users: ['Shop map', 'Monthly report'] }]);
    expect(deleteVirtualService(used([]), 1, '10').inUse).toEqual([]);
  });
});

describe('a tree', () => {
  it('can be saved with a parent for each item and one result', () => {
    expect([misplacedIn([]), misplacedIn(shop)].flatMap(({ items, layers }) => [...items, ...layers])).toEqual([]);
    const loose = parkOrphans(deleteVirtualService(shop, 3, '30').tree);
    expect(misplacedIn(loose)).toEqual({ items: new Set(['20', '21']), layers: new Set([2]) });
    const parked = deleteVirtualService(shop, 2, '20').tree;
    expect(misplacedIn(parked)).toEqual({ items: new Set(['10', '11']), layers: new Set([1]) });
  });
});
