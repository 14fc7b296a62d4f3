import type { StatuspagegroupRecord } from '../../../../renderer/status-pages/statuspagegroups/statuspagegroups.records';
import type {
  StatuspageObject,
  StatuspageObjectKind,
  StatuspageRecord,
} from '../../../../renderer/status-pages/statuspages/statuspages.records';
import { uuidFrom } from '../../world/random';
import type { World } from '../../world/world';

export type Statuspage = StatuspageRecord & { id: number; uuid: string };
export type Statuspagegroup = StatuspagegroupRecord & { id: number };

/** Name of the object ("fra-web-01/HTTPS" for a service), what the page calls it, and its grouping identifiers. */
type Shown = readonly [name: string, alias: string, tags?: string];

interface Sample extends Partial<Record<StatuspageObjectKind, readonly Shown[]>> {
  name: string;
  description: string;
  container?: string;
  settings?: Partial<StatuspageRecord>;
}

const published: Partial<StatuspageRecord> = {
  public: true,
  show_downtimes: true,
  show_downtime_comments: true,
  show_acknowledgements: true,
};

const samples: readonly Sample[] = [
  {
    name: 'Web shop for customers',
    description: 'What customers notice: shop, orders and deliveries',
    settings: { ...published, public_title: 'Is the shop open?', public_identifier: 'shop' },
    services: [
      ['fra-web-01/HTTPS', 'Catalogue and search', 'Shop'],
      ['fra-web-03/HTTPS', 'Basket and payment', 'Shop'],
      ['fra-db-01/Database connections', 'Orders', 'Shop,Delivery'],
      ['fra-db-02/Replication lag', 'Order history', 'Shop'],
    ],
    hosts: [
      ['fra-app-02', 'Delivery tracking', 'Delivery'],
      ['dub-app-01', 'Parcel labels', 'Delivery'],
    ],
  },
  {
    name: 'Network of all sites',
    description: 'Lines between the data centres and the branches',
    settings: { show_downtimes: true, show_acknowledgements: true, show_acknowledgement_comments: true },
    hostgroups: [['Network core', 'Data centre network']],
    hosts: [
      ['ham-rt-01', 'Hamburg', 'Branches'],
      ['rtm-rt-01', 'Rotterdam', 'Branches'],
      ['lys-rt-01', 'Lyon', 'Branches'],
    ],
  },
  {
    name: 'Warehouse scanners and labels',
    description: 'Read by the shift leaders before each shift',
    settings: { show_downtimes: true, show_downtime_comments: true },
    hosts: [
      ['ham-app-01', 'Scanners in Hamburg'],
      ['lys-app-01', 'Scanners in Lyon'],
      ['ham-prn-01', 'Label printer at gate 1'],
    ],
  },
  {
    name: 'Backups and storage',
    description: 'For the auditors',
    services: [['fra-nas-02/Backup', 'Nightly backups']],
    hosts: [
      ['fra-nas-03', 'Archive'],
      ['fra-nas-04', 'Documents'],
    ],
  },
  {
    name: 'Baltic Foods',
    description: 'Everything that we run for this customer',
    container: 'Baltic Foods',
    settings: { ...published, public_title: 'Baltic Foods', public_refresh: 300 },
    hosts: [],
  },
];

function idOf(world: World, kind: StatuspageObjectKind, name: string): number {
  const [host, service] = name.split('/');
  const hostId = world.hosts.find((candidate) => candidate.name === host)?.id ?? 0;
  const ids: Record<StatuspageObjectKind, () => number | undefined> = {
    hostgroups: () => world.hostgroups.find(({ container }) => container.name === name)?.id,
    servicegroups: () => world.servicegroups.find(({ container }) => container.name === name)?.id,
    hosts: () => hostId,
    services: () => world.services.find((one) => one.host_id === hostId && one.name === service)?.id,
  };
  return ids[kind]() ?? 0;
}

function objects(world: World, kind: StatuspageObjectKind, shown: readonly Shown[] = []): StatuspageObject[] {
  return shown
    .map(([name, display_alias, tags]) => ({
      id: idOf(world, kind, name),
      _joinData: { display_alias, group_tags: tags ?? null },
    }))
    .filter(({ id }) => id > 0);
}

const idsOf = (list: readonly StatuspageObject[]) => ({ _ids: list.map(({ id }) => id) });

function makePage(world: World, sample: Sample, place: number): Statuspage {
  const container = world.containers.find(({ name }) => name === (sample.container ?? 'Nordwind Logistics'))?.id ?? 1;
  const ofCustomer = world.hosts
    .filter((host) => sample.container !== undefined && world.isBelow(host.container_id, container))
    .slice(0, 4)
    .map(({ name }): Shown => [name, '']);
  const hostgroups = objects(world, 'hostgroups', sample.hostgroups);
  const servicegroups = objects(world, 'servicegroups', sample.servicegroups);
  const hosts = objects(world, 'hosts', [...(sample.hosts ?? []), ...ofCustomer]);
  const services = objects(world, 'services', sample.services);
  return {
    id: place + 1,
    uuid: uuidFrom('statuspage', sample.name),
    container_id: container,
    name: sample.name,
    description: sample.description,
    public: false,
    public_title: '',
    public_identifier: null,
    public_refresh: 60,
    show_downtimes: false,
    show_downtime_comments: false,
    show_acknowledgements: false,
    show_acknowledgement_comments: false,
    selected_hostgroups: idsOf(hostgroups),
    selected_servicegroups: idsOf(servicegroups),
    selected_hosts: idsOf(hosts),
    selected_services: idsOf(services),
    hostgroups,
    servicegroups,
    hosts,
    services,
    ...sample.settings,
  };
}

function makeGroup(
  id: number,
  record: Pick<Statuspagegroup, 'container_id' | 'name' | 'description'> & Partial<Statuspagegroup>,
  collections: readonly string[],
  categories: readonly string[],
  /** Page, row and column, each counted from 1. */
  places: readonly (readonly [page: number, row: number, column: number])[],
): Statuspagegroup {
  return {
    id,
    additional_information: '',
    further_information: '',
    show_ticker: true,
    ...record,
    statuspagegroup_collections: collections.map((name, row) => ({ id: id * 100 + row + 1, name, description: null })),
    statuspagegroup_categories: categories.map((name, column) => ({ id: id * 100 + column + 1, name })),
    statuspages_memberships: places.map(([page, row, column]) => ({
      statuspagegroup_id: id,
      collection_id: id * 100 + row,
      category_id: id * 100 + column,
      statuspage_id: page,
    })),
  };
}

export interface StatuspageBook {
  pages: Statuspage[];
  groups: Statuspagegroup[];
}

const books = new WeakMap<World, StatuspageBook>();

/** The status pages of a world and their groups: also maps show them. */
export function statuspageBook(world: World): StatuspageBook {
  const known = books.get(world);
  if (known) return known;
  const pages = samples.map((sample, place) => makePage(world, sample, place));
  const company = pages[0]?.container_id ?? 1;
  const groups = [
    makeGroup(
      1,
      {
        container_id: company,
        name: 'Public status of Nordwind Logistics',
        description: 'What the service desk looks at when a customer calls',
        additional_information:
          "[b]Service desk[/b]: +49 69 5550 100\nOutside of office hours the [url='https://nordwind.example/oncall' tab]night shift[/url] answers.",
        further_information: 'Known: parcels to Norway take one day longer this week.',
      },
      ['For customers', 'For our sites', 'Behind the scenes'],
      ['Orders', 'Delivery', 'Data'],
      [[1, 1, 1], [1, 1, 2], [3, 2, 2], [2, 2, 1], [4, 3, 3], [2, 3, 2], [4, 1, 3]], // prettier-ignore
    ),
    makeGroup(
      2,
      { container_id: pages[4]?.container_id ?? 1, name: 'Baltic Foods', description: null, show_ticker: false },
      ['Baltic Foods'],
      ['All systems'],
      [[5, 1, 1]],
    ),
  ];
  const book = { pages, groups };
  books.set(world, book);
  return book;
}
