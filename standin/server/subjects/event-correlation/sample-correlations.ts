import {
  EventcorrelationOperators,
  type EvcScores,
  type EvcThresholds,
  type EvcTreeItem,
  type EvcUser,
} from '../../../../renderer/event-correlation/eventcorrelations.records';
import { uuidFrom } from '../../world/random';
import type { Host, Identified, Service } from '../../world/records';
import type { World } from '../../world/world';

/** Tree items as the server keeps them: layer by layer, each with a group for every parent. */
export type StoredItem = EvcTreeItem<number>;
export type StoredTree = Record<string, StoredItem[]>[];

export interface Correlation extends Identified {
  uuid: string;
  name: string;
  description: string;
  disabled: boolean;
  tree: StoredTree;
  /** Holds hosts that no user of the samples may see. */
  isForeign?: boolean;
}

type Leaf = { service: Service | undefined } & Partial<EvcScores>;
interface Branch extends Partial<EvcThresholds>, Partial<EvcScores> {
  name: string;
  operator: string;
  below: (Branch | Leaf)[];
  usedBy?: EvcUser[];
}

const { SCORERANGEINCLUSIVE, SCORESCLALARGREATER } = EventcorrelationOperators;

export const correlationTemplates = [
  { key: 201, value: 'Event correlation' },
  { key: 202, value: 'Event correlation, business critical' },
];

/** The parts of a service that a tree holds; its state is added when it is asked for. */
export function serviceRecord(world: World, service: Service): StoredItem['service'] {
  const { id, name, disabled, service_type } = service;
  const host = world.host(service.host_id);
  return {
    id,
    name,
    servicename: name,
    disabled: Number(disabled),
    service_type,
    servicetemplate_id: service_type === 2 ? (correlationTemplates[0]?.key ?? 0) : service.servicetemplate_id,
    host: { id: service.host_id, name: host?.name ?? '' },
  };
}

/** A correlation is a host, and each of its virtual services a service of that host. */
export function virtualService(world: World, host: Pick<Host, 'id' | 'name' | 'container_id'>, name: string): Service {
  return {
    id: Math.max(0, world.services.at(-1)?.id ?? 0) + 1,
    uuid: uuidFrom(world.seed, host.name, name, world.services.length),
    container_id: host.container_id,
    host_id: host.id,
    name,
    servicetemplate_id: 1,
    service_type: 2,
    servicegroups: { _ids: [] },
    own: {},
    disabled: false,
    monitored: true,
  };
}

/** A virtual service stands in its tree once, so that its id serves the tree's item, too. */
export const itemFor = (world: World, service: Service, parent_id: number | null = null): StoredItem => ({
  id: service.id,
  parent_id,
  service_id: service.id,
  service: serviceRecord(world, service),
  operator: null,
});

/** A real one can count in several virtual services, each time as an item of its own. */
export const childFor = (world: World, service: Service, parent: number): StoredItem => ({
  ...itemFor(world, service, parent),
  id: parent * 1_000_000 + service.id,
});

/** Hundreds of virtual services of one tree would bury the lists of services: those only the tree knows. */
const unlistedFrom = 100_000;

function treeOf(world: World, host: Host, top: Branch, isListed: boolean): StoredTree {
  const tree: StoredTree = [];
  let unlisted = unlistedFrom;
  const place = (branch: Branch | Leaf, parent: number | null): number => {
    let layer = 0;
    let item: StoredItem;
    if ('below' in branch) {
      const { below, name, ...fields } = branch;
      const service = virtualService(world, host, name);
      if (isListed) world.services.push(service);
      else service.id = ++unlisted;
      layer = 1 + Math.max(...below.map((child) => place(child, service.id)));
      item = { ...itemFor(world, service, parent), usedBy: [], ...fields };
    } else {
      const { service, ...scores } = branch;
      if (!service) return 0;
      item = { ...childFor(world, service, parent ?? 0), ...scores };
    }
    ((tree[layer] ??= {})[String(parent ?? `${item.id}_vService`)] ??= []).push(item);
    return layer;
  };
  place(top, null);
  return tree;
}

/** "fra-db-01", "Ping": the sample services by the names of their hosts and checks. */
const finder = (world: World) => {
  const all = new Map(world.services.map((item) => [`${world.host(item.host_id)?.name}/${world.checkOf(item)}`, item]));
  return (hosts: readonly string[], ...checks: readonly string[]): Leaf[] =>
    hosts.flatMap((host) => checks.map((check) => ({ service: all.get(`${host}/${check}`) })));
};

const numbered = (prefix: string, count: number, first = 1): string[] =>
  Array.from({ length: count }, (_, place) => `${prefix}-${String(place + first).padStart(2, '0')}`);

/** 40 services in three layers of virtual ones. */
function webShop(world: World): Branch {
  const find = finder(world);
  const scored = (leaves: Leaf[]): Leaf[] =>
    leaves.map((leaf) => ({ ...leaf, score_warning: 5, score_critical: 10, score_unknown: 10 }));
  return {
    name: 'Web shop',
    operator: 'and',
    below: [
      {
        name: 'Order databases',
        operator: 'and',
        usedBy: [{ name: 'Frankfurt data centre' }],
        below: [
          { name: 'Primary', operator: 'and', below: find(['fra-db-01'], 'database', 'replication', 'disk', 'memory') },
          { name: 'Replicas', operator: 'min2', below: find(numbered('fra-db', 3, 2), 'database', 'replication') },
          { name: 'Backups', operator: 'or', below: find(numbered('fra-db', 4), 'backup') },
        ],
      },
      {
        name: 'Shop front',
        operator: 'and',
        below: [
          {
            name: 'Web servers',
            operator: SCORESCLALARGREATER,
            operator_warning_min: 15,
            operator_critical_min: 40,
            operator_unknown_min: 80,
            below: scored(find(numbered('fra-web', 8), 'http')),
          },
          {
            name: 'Sessions',
            operator: SCORERANGEINCLUSIVE,
            operator_warning_min: 5,
            operator_warning_max: 14,
            operator_critical_min: 15,
            operator_critical_max: 40,
            operator_unknown_min: 41,
            operator_unknown_max: 80,
            below: scored(find(numbered('fra-web', 4), 'sessions')),
          },
          { name: 'Certificates', operator: 'and', below: find(numbered('fra-web', 4), 'certificate') },
        ],
      },
      {
        name: 'Network',
        operator: 'and',
        below: [
          {
            name: 'Internet access',
            operator: 'or',
            below: find(['fra-rt-01', 'fra-rt-02', 'fra-fw-01', 'fra-fw-02'], 'ping'),
          },
          { name: 'Core switches', operator: 'min3', below: find(numbered('fra-core', 4), 'ping') },
          { name: 'Storage', operator: 'and', below: find(numbered('fra-nas', 2), 'raid') },
        ],
      },
    ],
  };
}

function groupBy<Item>(items: readonly Item[], keyOf: (item: Item) => string): [string, Item[]][] {
  const groups = new Map<string, Item[]>();
  for (const item of items) groups.set(keyOf(item), [...(groups.get(keyOf(item)) ?? []), item]);
  return [...groups];
}

/** The whole company in five layers: parts of machines, machines, their roles, places, all of it. */
function everything(world: World): Branch {
  const machines = world.hosts.filter(({ name }) => /^(fra|dub|ham|rtm)-/.test(name));
  const part = (index: number): string => ['Basics', 'Capacity', 'Applications'][index] ?? 'More';
  const machine = (host: Host): Branch => {
    const services = world.servicesOf(host);
    const chunks = services.flatMap((_, place) => (place % 3 === 0 ? [services.slice(place, place + 3)] : []));
    return {
      name: host.name,
      operator: 'and',
      below: chunks.map((chunk, place) => ({
        name: `${host.name}: ${part(place)}`,
        operator: place === 0 ? 'and' : 'or',
        below: chunk.map((service) => ({ service })),
      })),
    };
  };
  return {
    name: 'Nordwind Logistics',
    operator: 'and',
    below: groupBy(machines, ({ name }) => name.slice(0, 3)).map(([site, hosts]) => ({
      name: site.toUpperCase(),
      operator: 'and',
      below: groupBy(hosts, ({ name }) => name.split('-')[1] ?? '').map(([role, alike]) => ({
        name: `${site}-${role}`,
        operator: alike.length > 2 ? `min${alike.length - 1}` : 'or',
        below: alike.map(machine),
      })),
    })),
  };
}

export function sampleCorrelations(world: World): Correlation[] {
  const whole = (): Branch => everything(world);
  const container = world.containers.find(({ name }) => name === 'Nordwind Logistics')?.id ?? 1;
  const add = (name: string, description: string, plan?: () => Branch): Correlation => {
    const host: Host = {
      id: Math.max(...world.hosts.map(({ id }) => id)) + 1,
      uuid: uuidFrom(world.seed, 'correlation', name),
      name,
      address: '127.0.0.1',
      container_id: container,
      hosttemplate_id: 1,
      satellite_id: 0,
      host_type: 2,
      parenthosts: { _ids: [] },
      hostgroups: { _ids: [] },
      hosts_to_containers_sharing: { _ids: [] },
      own: { description },
      disabled: false,
      monitored: true,
    };
    const branch = plan?.();
    world.hosts.push(host);
    const tree = branch ? treeOf(world, host, branch, plan !== whole) : [];
    return { id: host.id, uuid: host.uuid, name, description, disabled: false, tree };
  };
  const shop = add('Web shop', 'What customers need to place an order', () => webShop(world));
  const result = world.service(Object.values(shop.tree.at(-1) ?? {})[0]?.[0]?.service_id ?? 0);
  const find = finder(world);
  return [
    shop,
    add('Online business', 'Shop and warehouse together', () => ({
      name: 'Online business',
      operator: 'and',
      below: [
        { name: 'Shop', operator: 'and', below: [{ service: result }] },
        { name: 'Warehouse', operator: 'eq', below: find(numbered('fra-app', 4), 'ping') },
      ],
    })),
    add('Whole company', 'Every machine of the large sites', whole),
    { ...add('Payroll', 'Monthly run of the salaries'), disabled: true, isForeign: true },
  ];
}
