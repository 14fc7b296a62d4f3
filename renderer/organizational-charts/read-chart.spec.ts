import { expect, it } from 'vitest';
import { chosenUsers, usersOf } from './editor/change-chart';
import type { OrganizationalChartNodeRecord, OrganizationalChartRecord } from './organizationalcharts.records';
import { readChart } from './read-chart';

it('keeps the people of a node whose numbers came as texts', () => {
  const sent = {
    name: 'Sites',
    organizational_chart_nodes: {
      1: {
        id: '7',
        container_id: '3',
        containertype_id: '2',
        recursive: '0',
        users: { 1: { id: '12', _joinData: { user_id: '12', user_role: '4' } } },
      },
    },
    organizational_chart_connections: [],
  } as unknown as OrganizationalChartRecord;
  const [node] = readChart(sent).organizational_chart_nodes;
  expect(node).toMatchObject({ container_id: 3, containertype_id: 2, recursive: false });
  const [undecided] = readChart({
    ...sent,
    organizational_chart_nodes: [{ id: 8 } as OrganizationalChartNodeRecord],
  }).organizational_chart_nodes;
  expect(undecided).not.toHaveProperty('recursive');
  expect(usersOf(chosenUsers(node!))).toEqual([{ id: 12, _joinData: { user_id: 12, user_role: 4 } }]);
});
