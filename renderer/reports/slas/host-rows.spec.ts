import { expect, it } from 'vitest';
import { hostRowId, hostRows } from './host-rows';

it('puts headings above the services of a host that has some', () => {
  const hosts = [
    { id: 1, services: [{ id: 1 }, { id: 2 }] },
    { id: 2, services: [] },
  ];
  expect(hostRows(hosts).map(hostRowId)).toEqual(['host 1', 'services of 1', 'service 1', 'service 2', 'host 2']);
});

it('takes lists with gaps, which the server writes as records', () => {
  const hosts = { 3: { id: 3, services: { 1: { id: 8 } } } } as unknown as Parameters<typeof hostRows>[0];
  expect(hostRows(hosts).map(hostRowId)).toEqual(['host 3', 'services of 3', 'service 8']);
});
