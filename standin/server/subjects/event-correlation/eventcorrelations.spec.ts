import { expect, it } from 'vitest';
import type { EvcViewAnswer } from '../../../../renderer/event-correlation/eventcorrelations.records';
import { World } from '../../world/world';
import { correlationCollection } from './eventcorrelations';
import { itemsIn, resultOf, summaryOf, withStates } from './tree-states';

const settings = { status_downtime_service: 0, status_disabled_service: 3 };

it('carries the state of a failing database up to the web shop', () => {
  const world = new World({ frozenAt: 1_770_000_000 });
  const [shop] = correlationCollection(world).items;
  const tree = shop!.tree;
  const set = (state: number): void => {
    for (const { service_id } of itemsIn(tree.slice(0, 1))) {
      const service = world.service(service_id)!;
      Object.assign(service, { disabled: false, monitored: true });
      world.watch(service).report({ time: world.clock.now(), state, hard: true, attempt: 3 });
    }
  };
  const failing = (): string[] =>
    itemsIn(withStates(world, tree, settings)).flatMap(({ service }) =>
      service.servicestatus?.currentState === 2 ? [service.servicename] : [],
    );
  set(0);
  expect(failing()).toEqual([]);
  const database = world.services.find(({ id }) => id === itemsIn(tree.slice(0, 1))[0]!.service_id)!;
  world.watch(database).report({ time: world.clock.now(), state: 2, hard: true, attempt: 3 });
  expect(failing()).toEqual([database.name, 'Primary', 'Order databases', 'Web shop']);
  const result = world.service(resultOf(tree)!.service_id)!;
  expect(world.watch(result).current(world.clock.now()).state).toBe(2);
  const rows: EvcViewAnswer['evcSummaryTree'] = summaryOf(withStates(world, tree, settings));
  expect(rows).toHaveLength(40);
  expect(rows[0]!.map(({ serviceCounter }) => serviceCounter)).toEqual([1, 4, 14, 40]);
});
