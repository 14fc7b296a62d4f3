import { expect, it } from 'vitest';
import { membershipsOf, statuspageMatrix } from './group-matrix';
import type { StatuspagegroupRecord } from './statuspagegroups.records';

const place = (collection_id: number | string, category_id: number, statuspage_id: number | string) => ({
  statuspagegroup_id: 1,
  collection_id,
  category_id,
  statuspage_id,
});
const group: StatuspagegroupRecord = {
  id: 1,
  container_id: 2,
  name: '',
  description: null,
  additional_information: '',
  further_information: '',
  show_ticker: true,
  statuspagegroup_collections: [
    { id: 11, name: 'Customers', description: null },
    { id: 12, name: 'Sites', description: null },
  ],
  statuspagegroup_categories: [
    { id: 21, name: 'Shop' },
    { id: 22, name: 'Network' },
  ],
  statuspages_memberships: [place('12', 21, '5'), place(11, 22, 6), place(11, 22, 99), place(11, 29, 5)],
};
const offered = [
  { key: 5, value: 'Web shop' },
  { key: 6, value: 'Lines' },
];

it('fills the cells by ids, and leaves pages that the user may not see where they are', () => {
  const matrix = statuspageMatrix(group, offered);
  expect(matrix).toEqual({ '11_21': [], '11_22': [6], '12_21': [5], '12_22': [] });
  const changed = { ...matrix, '11_21': [6, 5], '12_21': [], '13_21': [5] };
  expect(membershipsOf(group, offered, changed)).toEqual([
    place(11, 21, 6),
    place(11, 21, 5),
    place(11, 22, 6),
    place(11, 22, 99),
  ]);
});
