import type { Subject } from '../router';
import type { Call } from '../rules/call';
import type { Collection } from '../rules/collection';
import { listAnswer } from '../rules/list';
import { formatTime } from '../world/clock';
import { uuidFrom } from '../world/random';
import type { Host, Identified, Service } from '../world/records';
import type { World } from '../world/world';

interface Deleted extends Identified {
  name: string;
  uuid: string;
  host_id: number;
  created: number;
  perfdataDeleted: boolean;
}

interface Graveyard {
  hosts: Deleted[];
  services: Deleted[];
}

const graveyards = new WeakMap<World, Graveyard>();

function graveyardOf(world: World): Graveyard {
  let graveyard = graveyards.get(world);
  if (!graveyard) {
    const now = world.clock.now();
    const old = (name: string, days: number, host_id: number): Deleted => ({
      id: days,
      name,
      uuid: uuidFrom(world.seed, 'deleted', name),
      host_id,
      created: now - days * 86400,
      perfdataDeleted: days > 7,
    });
    graveyard = {
      hosts: [old('fra-app-15', 2, 0), old('fra-db-09', 9, 0), old('ham-win-03', 30, 0)],
      services: [old('Postfix queue', 3, 29), old('Telnet', 12, 29)],
    };
    graveyards.set(world, graveyard);
  }
  return graveyard;
}

/** Keeps a deleted host or service for the lists of deleted objects. */
export function bury({ world }: Call, object: Host | Service): void {
  const isService = 'host_id' in object;
  const { id, name, uuid } = object;
  const place = isService ? 'services' : 'hosts';
  const host_id = isService ? object.host_id : 0;
  graveyardOf(world)[place].push({
    id: id + 100000,
    name,
    uuid,
    host_id,
    created: world.clock.now(),
    perfdataDeleted: false,
  });
}

function list(call: Call, rows: string, items: Deleted[], model: string): object {
  const collection: Collection<Deleted> = {
    path: rows,
    rows,
    items,
    row: (item) => ({ [model]: { ...item, created: formatTime(item.created, call.user.timezone) } }),
    fields: {
      created: (item) => item.created,
      'Hosts.id': (item) => item.host_id,
      deleted_perfdata: (item) => Number(item.perfdataDeleted),
    },
  };
  return listAnswer(collection, call);
}

export const deletedObjects: Subject = {
  answers: () => ({
    'deletedHosts/index': (call) => list(call, 'deletedHosts', graveyardOf(call.world).hosts, 'DeletedHost'),
    'services/deleted': (call) => list(call, 'all_services', graveyardOf(call.world).services, 'DeletedService'),
  }),
};
