import type { MapDrawing, MapObjectType } from '../../../../renderer/maps/maps.records';
import type { Group, Host, Service } from '../../world/records';
import { isMonitored, stateName } from '../../world/status';
import { byId, type World } from '../../world/world';
import { statuspageBook } from '../status-pages/statuspages-samples';

export interface Members {
  hosts: readonly Host[];
  services: readonly Service[];
}

const withServices = (world: World, hosts: readonly Host[]): Members => ({
  hosts,
  services: hosts.flatMap((host) => world.servicesOf(host)),
});

const join = (parts: readonly Members[]): Members => ({
  hosts: [...new Set(parts.flatMap(({ hosts }) => hosts))],
  services: [...new Set(parts.flatMap(({ services }) => services))],
});

const inGroup = (world: World, group: Group | undefined): Members =>
  withServices(
    world,
    world.hosts.filter(({ hostgroups }) => hostgroups._ids.includes(group?.id ?? -1)),
  );

/** The hosts and services behind an object; a map has those of all its elements, other maps included. */
export function membersOf(
  world: World,
  maps: readonly MapDrawing[],
  type: MapObjectType,
  id: number,
  seen: readonly number[] = [],
): Members {
  switch (type) {
    case 'host':
      return withServices(
        world,
        world.hosts.filter((host) => host.id === id),
      );
    case 'service':
      return { hosts: [], services: world.services.filter((service) => service.id === id) };
    case 'hostgroup':
      return inGroup(world, byId(world.hostgroups, id));
    case 'servicegroup':
      return { hosts: [], services: world.services.filter(({ servicegroups }) => servicegroups._ids.includes(id)) };
    case 'statuspage': {
      const page = byId(statuspageBook(world).pages, id);
      const of = (kind: MapObjectType, ids: readonly number[] = []): Members[] =>
        ids.map((object) => membersOf(world, maps, kind, object));
      return join([
        ...of('hostgroup', page?.selected_hostgroups._ids),
        ...of('servicegroup', page?.selected_servicegroups._ids),
        ...of('host', page?.selected_hosts._ids),
        ...of('service', page?.selected_services._ids),
      ]);
    }
    case 'statuspagegroup': {
      const memberships = byId(statuspageBook(world).groups, id)?.statuspages_memberships ?? [];
      const pages = new Set(memberships.map(({ statuspage_id }) => Number(statuspage_id)));
      return join([...pages].map((page) => membersOf(world, maps, 'statuspage', page)));
    }
    case 'map': {
      const map = seen.includes(id) ? undefined : maps.find(({ Map }) => Map.id === id);
      if (!map) return { hosts: [], services: [] };
      const elements = [...map.Mapitems, ...map.Maplines, ...map.Mapgadgets, ...map.Mapsummaryitems];
      return join(
        elements.flatMap((element) =>
          element.type === 'stateless'
            ? []
            : [membersOf(world, maps, element.type, Number(element.object_id), [...seen, id])],
        ),
      );
    }
  }
}

const stateOf = (world: World, object: Host | Service): number =>
  isMonitored(object) ? world.watch(object).current(world.clock.now()).state : 0;

/** From the best to the worst: an unknown service is less of a worry than a critical one. */
const order = ['up', 'ok', 'unreachable', 'unknown', 'warning', 'down', 'critical'];

/** The name of the worst state. */
export function worstOf(world: World, { hosts, services }: Members): string {
  const names = [...hosts, ...services].map((object) => stateName(object, stateOf(world, object)));
  return names.reduce(
    (worst, name) => (order.indexOf(name) > order.indexOf(worst) ? name : worst),
    hosts.length > 0 ? 'up' : 'ok',
  );
}

export interface Counts {
  summary: { total: number; state: number[] };
  ids: number[][];
}

/** How many there are in each state, and which. */
export function countsOf(world: World, objects: readonly (Host | Service)[], states: number): Counts {
  const ids: number[][] = Array.from({ length: states }, () => []);
  for (const object of objects.filter(isMonitored)) ids[stateOf(world, object)]?.push(object.id);
  return { summary: { total: ids.flat().length, state: ids.map((list) => list.length) }, ids };
}

/** One bit for each state that occurs. */
export const bitsOf = ({ ids }: Counts): number =>
  ids.reduce((mask, list, state) => (list.length > 0 ? mask | (1 << state) : mask), 0);
