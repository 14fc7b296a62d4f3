import type { Subject } from '../router';
import type { Collection } from '../rules/collection';
import type { Host } from '../world/records';
import { isMonitored } from '../world/status';
import type { World } from '../world/world';
import { fullName, hostFields, hostRow } from './host-rows';

export const hostCollection = (world: World): Collection<Host> => ({
  path: 'hosts',
  rows: 'all_hosts',
  model: 'Host',
  items: world.hosts,
  row: hostRow,
  fields: hostFields,
  listExtras: (call) => ({ username: fullName(call) }),
  lists: {
    index: (host, call) => {
      const container = Number(call.query.get('BrowserContainerId') ?? 0);
      return isMonitored(host) && (container === 0 || call.world.isBelow(host.container_id, container));
    },
    notMonitored: (host) => !host.monitored && !host.disabled,
    disabled: (host) => host.disabled,
  },
});

export const hosts: Subject = {
  collections: (world) => [hostCollection(world)],
};
