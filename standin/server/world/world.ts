import type { CheckName } from './checks';
import { Clock } from './clock';
import {
  containerTypes,
  ContainerTree,
  makeCommands,
  makeContacts,
  makeGroup,
  makeHosttemplates,
  makeSatellites,
  makeServicetemplates,
  makeTimeperiods,
  makeUsers,
} from './configuration';
import { Graveyard } from './graveyard';
import { KeyRing } from './key-ring';
import { MaintenanceBook } from './maintenance';
import { makeMachines } from './machines';
import { between, randomFrom } from './random';
import type { CheckSettings, Container, Group, Host, Identified, Service, Template, User } from './records';
import { drawLife, Watch } from './watch';

export interface WorldOptions {
  seed?: string;
  /** Starts with the time standing still at this moment (seconds). */
  frozenAt?: number;
  /** So many times the machines at each site: 41 make 10,000 hosts. */
  times?: number;
}

export const byId = <Item extends Identified>(items: Item[], id: number): Item | undefined =>
  items.find((item) => item.id === id);

const day = 86400;

/** The sample company: its configuration, and what the monitoring core knows of its machines at the clock's time. */
export class World {
  readonly seed: string;
  readonly clock: Clock;
  readonly tree = new ContainerTree();
  readonly containers: Container[] = this.tree.all;
  readonly commands = makeCommands();
  readonly timeperiods = makeTimeperiods();
  readonly users: User[];
  readonly contacts;
  readonly contactgroups: Group[];
  readonly hostgroups: Group[];
  readonly servicegroups: Group[];
  readonly satellites;
  readonly hosttemplates: Template[];
  readonly servicetemplates: Template[];
  readonly hosts: Host[];
  readonly services: Service[];
  readonly maintenance: MaintenanceBook;
  /** What users have written about their objects, by UUID. */
  readonly documentation = new Map<string, { bbcode: string; time: number }>();
  readonly keys = new KeyRing();
  readonly deleted: Graveyard;
  private readonly watches = new Map<string, Watch>();
  private readonly merged = new WeakMap<object, { base: unknown; own: unknown; settings: CheckSettings }>();
  private readonly hostIndex = new Map<number, Host>();

  constructor({ seed = 'nordwind', frozenAt, times = 1 }: WorldOptions = {}) {
    this.seed = seed;
    this.clock = new Clock(frozenAt);
    const { tree } = this;
    const company = tree.add('Nordwind Logistics', 1, containerTypes.tenant).id;
    const customer = tree.add('Baltic Foods', 1, containerTypes.tenant).id;
    const contactgroup = (name: string, contacts: number[]): Group =>
      makeGroup(tree, name, company, containerTypes.contactgroup, { contacts: { _ids: contacts } });
    this.contactgroups = [
      contactgroup('Operations', [1, 2]),
      contactgroup('Network team', [1, 3]),
      contactgroup('Database team', [4]),
      contactgroup('Night shift', [2, 6]),
    ];
    const [operations = 0, network = 0, databases = 0] = this.contactgroups.map(({ id }) => id);
    const teams = { operations, network, databases };
    this.hosttemplates = makeHosttemplates(teams);
    this.servicetemplates = makeServicetemplates(this.commands, teams);
    const machines = makeMachines(seed, tree, { company, customer }, this.hosttemplates, times);
    this.hosts = machines.hosts;
    this.services = machines.services;
    this.users = makeUsers(['ham', 'kbp', 'rtm'].flatMap((site) => machines.siteContainers.get(site) ?? []));
    this.contacts = makeContacts(this.users);
    this.satellites = makeSatellites(customer);

    // The customer's forms don't offer the company's groups
    const ownHosts = this.hosts.filter((host) => this.isBelow(host.container_id, company));
    const hostgroup = (name: string, ...members: string[]): Group => {
      const group = makeGroup(tree, name, company, containerTypes.hostgroup, { hostgroup_url: '', tags: '' });
      for (const host of ownHosts) {
        if (members.includes(machines.roleOf.get(host.id) ?? '')) host.hostgroups._ids.push(group.id);
      }
      return group;
    };
    this.hostgroups = [
      hostgroup('Databases', 'database'),
      hostgroup('Network core', 'router', 'firewall', 'coreSwitch'),
      hostgroup('Web shop', 'web', 'database'),
      hostgroup('Office printers', 'printer'),
      hostgroup('Storage and power', 'storage', 'power'),
    ];
    const ownIds = new Set(ownHosts.map(({ id }) => id));
    const ownServices = this.services.filter((service) => ownIds.has(service.host_id));
    const servicegroup = (name: string, ...members: CheckName[]): Group => {
      const group = makeGroup(tree, name, company, containerTypes.servicegroup, { servicegroup_url: '', tags: '' });
      for (const service of ownServices) {
        if (members.includes(this.checkOf(service))) service.servicegroups._ids.push(group.id);
      }
      return group;
    };
    this.servicegroups = [
      servicegroup('Backups', 'backup'),
      servicegroup('Web shop reachable', 'http', 'certificate'),
      servicegroup('Room climate', 'temperature', 'fan'),
      servicegroup('Disk space', 'disk', 'diskFree'),
    ];
    for (const host of this.hosts) this.hostIndex.set(host.id, host);
    this.maintenance = new MaintenanceBook(this);
    this.deleted = new Graveyard(seed, this.clock.now());
  }

  host(id: number): Host | undefined {
    const known = this.hostIndex.get(id);
    return known && this.hosts.includes(known) ? known : byId(this.hosts, id);
  }

  service(id: number): Service | undefined {
    const likely = this.services[id - 1];
    return likely?.id === id ? likely : byId(this.services, id);
  }

  servicesOf(host: Host): Service[] {
    return this.services.filter((service) => service.host_id === host.id);
  }

  checkOf(service: Service): CheckName {
    return (byId(this.servicetemplates, service.servicetemplate_id)?.['check'] as CheckName | undefined) ?? 'ping';
  }

  /** The settings in force: those of the template, replaced by the object's own, which are never changed in place. */
  settings(object: Host | Service): CheckSettings {
    const template =
      'host_id' in object
        ? byId(this.servicetemplates, object.servicetemplate_id)
        : byId(this.hosttemplates, object.hosttemplate_id);
    const base = template?.settings ?? this.hosttemplates[0]?.settings;
    const known = this.merged.get(object);
    if (known && known.base === base && known.own === object.own) return known.settings;
    const settings = { ...base, ...object.own } as CheckSettings;
    this.merged.set(object, { base, own: object.own, settings });
    return settings;
  }

  /** "Nordwind Logistics/Hamburg branch/Network" */
  containerPath(id: number): string {
    const names: string[] = [];
    let container = byId(this.containers, id);
    while (container) {
      names.unshift(container.name);
      container = container.parent_id === null ? undefined : byId(this.containers, container.parent_id);
    }
    return `/${names.join('/')}`;
  }

  isBelow(container: number, ancestor: number): boolean {
    for (let current = byId(this.containers, container); current;) {
      if (current.id === ancestor) return true;
      current = current.parent_id === null ? undefined : byId(this.containers, current.parent_id);
    }
    return false;
  }

  mayEdit(user: User, container: number): boolean {
    return user.containers._ids.some((own) => this.isBelow(container, own));
  }

  watch(object: Host | Service): Watch {
    let watch = this.watches.get(object.uuid);
    if (!watch) {
      watch = this.makeWatch(object);
      this.watches.set(object.uuid, watch);
    }
    return watch;
  }

  private makeWatch(object: Host | Service): Watch {
    const isService = 'host_id' in object;
    const random = randomFrom(this.seed, 'life', object.uuid);
    const settings = this.settings(object);
    const now = this.clock.now();
    const restless = random() < (isService ? 0.05 : 0.02);
    // checks that can't warn show a critical state instead, so that state and measured value agree
    const check = isService ? this.checkOf(object) : undefined;
    const onlyWarns = check === 'licences' || check === 'sessions';
    const states = !isService ? [1, 1, 1, 2] : onlyWarns ? [1] : [1, 1, 1, 2, 2, 2, 3];
    const life = drawLife(random, {
      start: now - (restless ? 2 : 45) * day,
      now,
      end: now + 2 * day,
      problemsPerDay: restless ? 14 : isService ? 0.12 : 0.05,
      states,
      attempts: settings.max_check_attempts,
      retry: settings.retry_interval,
      lasting: !restless && random() < (isService ? 0.045 : 0.03),
    });
    const watch = new Watch(object.uuid, life, settings.check_interval);
    watch.notifications = random() > 0.03;
    watch.flapDetection = between(random, 0, 9) > 0;
    return watch;
  }
}
