import { afterAll, beforeAll, expect, it } from 'vitest';
import { startServer, type StandinServer } from './server';

let server: StandinServer;
beforeAll(async () => {
  server = await startServer({ frozenAt: 1_798_600_000 });
});
afterAll(() => server.close());

async function ask<Answer>(path: string, body?: object): Promise<Answer> {
  const response = await fetch(server.address + path, {
    method: body ? 'POST' : 'GET',
    headers: { Authorization: `X-VTX-API ${server.keys.administrator}`, 'Content-Type': 'application/json' },
    ...(body ? { body: JSON.stringify(body) } : {}),
  });
  return (await response.json()) as Answer;
}

it('keeps who belongs to a group, whichever form says so', async () => {
  interface Edit {
    hostgroup: { Hostgroup: { id: number; hosts: { _ids: number[] } } };
  }
  const { id } = server.world.hostgroups[0]!;
  const members = async () => (await ask<Edit>(`/hostgroups/edit/${id}.json`)).hostgroup.Hostgroup;
  const before = await members();
  expect(before.hosts._ids).not.toContain(1);
  await ask('/hostgroups/append/.json', { Hostgroup: { id, hosts: { _ids: [1] } } });
  expect((await members()).hosts._ids).toEqual([1, ...before.hosts._ids]);
  await ask(`/hostgroups/edit/${id}.json`, { Hostgroup: { ...before, hosts: { _ids: [2] } } });
  expect((await members()).hosts._ids).toEqual([2]);
  expect(server.world.host(1)?.hostgroups._ids).not.toContain(id);
});

it('gives a copied map elements of its own, and finds an object for each element of the sample', async () => {
  interface View {
    map: { Mapitems: { id: number; map_id: number; x: number; type: string; object_id: number }[] };
  }
  const { result } = await ask<{ result: { Map: { id: number } }[] }>('/map_module/maps/copy/.json', {
    data: [{ Source: { id: 1 }, Map: { name: 'Copy', title: 'Copy', refresh_interval: 60 }, Error: null }],
  });
  const copy = result[0]!.Map.id;
  const items = async (map: number) => (await ask<View>(`/map_module/mapeditors/view/${map}.json`)).map.Mapitems;
  const [first] = await items(copy);
  await ask('/map_module/mapeditors/saveItem.json', {
    Mapitem: { id: first!.id, map_id: String(copy), x: 999 },
    action: 'dragstop',
  });
  expect((await items(copy))[0]).toMatchObject({ map_id: copy, x: 999, type: first!.type });
  expect((await items(1))[0]!.x).toBe(first!.x);
  const all = (await Promise.all([1, 2, 3, 4].map(items))).flat();
  expect(all.filter(({ object_id }) => !object_id)).toEqual([]);
});

it('counts the same in a list and in the summaries of dashboards', async () => {
  const { all_hosts } = await ask<{ all_hosts: object[] }>('/hosts/index.json?limit=1000', {
    filter: { 'Hoststatus.current_state': ['down'] },
  });
  interface Summary {
    hoststatusSummary: { state: { 1: number; hostIds: { 1: number[] } } };
  }
  const path = '/dashboards/operationsSummaryWidget.json?widgetId=1&type=hosts';
  const { state } = (await ask<Summary>(path)).hoststatusSummary;
  expect([state[1], state.hostIds[1].length]).toEqual([all_hosts.length, all_hosts.length]);
});
