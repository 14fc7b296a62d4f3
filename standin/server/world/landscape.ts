/*
 * Describes the sample machines as plain data: a table of roles, and two lists of sites that say
 * how many hosts of each role to make. The machine builder walks the sites in order, looks each
 * role up by its key, and turns the counts into hosts with names, folders, templates and services.
 * Order therefore carries meaning here: moving a site, a role within a site or a check within a
 * role changes the ids and addresses of what is built.
 */
import type { CheckName } from './checks';

/** Where the sample company's machines stand: a place, its time zone, and how many of each role it has. */
export interface Site {
  name: string;
  /**
   * Starts each host name and is the key under which the site's container is remembered, so it
   * must be unique across both lists of sites.
   */
  code: string;
  zone: string;
  /**
   * A role that is left out has no hosts at the site. Routers come first, because the first router
   * becomes the parent of the hosts built after it.
   */
  roles: Partial<Record<RoleName, number>>;
}

interface Role {
  /** Part of the host name: "fra-db-02". */
  code: string;
  /**
   * Roles with the same folder text share one folder within a site: routers, firewalls and
   * switches all lie in "Network".
   */
  folder: string;
  /**
   * Matched by exact name against the host templates; a name that isn't found falls back to
   * template 1.
   */
  template: string;
  /**
   * Each entry becomes one service of the host, created in this order.
   */
  checks: CheckName[];
  priority: number;
  tags: string;
  text: string;
}

/**
 * The check with "satisfies" tests each entry against Role but keeps the literal keys, which a
 * plain type annotation would widen to string. RoleName depends on them.
 */
export const roles = {
  router: {
    code: 'rt',
    folder: 'Network',
    template: 'Network device',
    checks: ['ping', 'traffic', 'temperature'],
    priority: 5,
    tags: 'network,router',
    text: 'Border router',
  },
  firewall: {
    code: 'fw',
    folder: 'Network',
    template: 'Network device',
    checks: ['ping', 'traffic', 'load'],
    priority: 5,
    tags: 'network,security',
    text: 'Firewall pair',
  },
  coreSwitch: {
    code: 'core',
    folder: 'Network',
    template: 'Network device',
    checks: ['ping', 'traffic', 'temperature', 'fan'],
    priority: 5,
    tags: 'network,switch',
    text: 'Core switch',
  },
  accessSwitch: {
    code: 'sw',
    folder: 'Network',
    template: 'Network device',
    checks: ['ping', 'traffic'],
    priority: 3,
    tags: 'network,switch',
    text: 'Access switch',
  },
  database: {
    code: 'db',
    folder: 'Servers',
    template: 'Linux server',
    checks: ['ping', 'load', 'memory', 'disk', 'ssh', 'database', 'replication', 'backup'],
    priority: 5,
    tags: 'linux,database',
    text: 'Order database',
  },
  web: {
    code: 'web',
    folder: 'Servers',
    template: 'Linux server',
    checks: ['ping', 'load', 'memory', 'disk', 'http', 'certificate', 'sessions'],
    priority: 4,
    tags: 'linux,web',
    text: 'Web shop front',
  },
  application: {
    code: 'app',
    folder: 'Servers',
    template: 'Linux server',
    checks: ['ping', 'load', 'memory', 'disk', 'ssh'],
    priority: 4,
    tags: 'linux',
    text: 'Warehouse application',
  },
  windows: {
    code: 'win',
    folder: 'Servers',
    template: 'Windows server',
    checks: ['ping', 'memory', 'diskFree', 'services', 'licences'],
    priority: 3,
    tags: 'windows',
    text: 'File and print server',
  },
  hypervisor: {
    code: 'esx',
    folder: 'Servers',
    template: 'Hypervisor',
    checks: ['ping', 'machines', 'memory', 'fan'],
    priority: 5,
    tags: 'virtualisation',
    text: 'Virtualisation node',
  },
  storage: {
    code: 'nas',
    folder: 'Storage',
    template: 'Storage system',
    checks: ['ping', 'raid', 'disk', 'temperature', 'backup'],
    priority: 5,
    tags: 'storage',
    text: 'Storage shelf',
  },
  power: {
    code: 'ups',
    folder: 'Facility',
    template: 'Sensor',
    checks: ['ping', 'battery', 'temperature'],
    priority: 4,
    tags: 'power',
    text: 'Uninterruptible power supply',
  },
  printer: {
    code: 'prn',
    folder: 'Office',
    template: 'Printer',
    checks: ['ping', 'toner'],
    priority: 1,
    tags: 'office,printer',
    text: 'Multifunction printer',
  },
} satisfies Record<string, Role>;

/**
 * Follows the table, so a new role can be used in sites as soon as it has an entry above.
 */
export type RoleName = keyof typeof roles;

/**
 * One object shared by the plain branches, 11 hosts each: 1 + 3 + 2 + 1 + 1 + 3. Changing it
 * changes them all, and the warehouses too where they don't override a count.
 */
const branch = { router: 1, accessSwitch: 3, windows: 2, application: 1, power: 1, printer: 3 };

/**
 * The position in this list gives the second part of the hosts' addresses, starting at 10, so the
 * nine sites take 10 to 18 and the customer's sites start at 40. A spread branch keeps its key
 * order, so overriding a count leaves the router in front. Rotterdam gets 19 hosts that way.
 */
export const sites: Site[] = [
  {
    name: 'Frankfurt data centre',
    code: 'fra',
    zone: 'Europe/Berlin',
    roles: {
      router: 2,
      firewall: 2,
      coreSwitch: 4,
      accessSwitch: 12,
      database: 8,
      web: 10,
      application: 14,
      windows: 6,
      hypervisor: 6,
      storage: 4,
      power: 4,
    },
  },
  {
    name: 'Dublin data centre',
    code: 'dub',
    zone: 'Europe/Dublin',
    roles: {
      router: 2,
      firewall: 2,
      coreSwitch: 2,
      accessSwitch: 8,
      database: 6,
      web: 8,
      application: 10,
      windows: 4,
      hypervisor: 4,
      storage: 3,
      power: 2,
    },
  },
  { name: 'Hamburg branch', code: 'ham', zone: 'Europe/Berlin', roles: branch },
  { name: 'Lyon branch', code: 'lys', zone: 'Europe/Paris', roles: branch },
  { name: 'Gdańsk branch', code: 'gdn', zone: 'Europe/Warsaw', roles: branch },
  { name: 'Valencia branch', code: 'vlc', zone: 'Europe/Madrid', roles: branch },
  { name: 'Kyiv branch', code: 'kbp', zone: 'Europe/Kyiv', roles: branch },
  {
    name: 'Rotterdam warehouse',
    code: 'rtm',
    zone: 'Europe/Amsterdam',
    roles: { ...branch, accessSwitch: 8, printer: 6 },
  },
  { name: 'Porto warehouse', code: 'opo', zone: 'Europe/Lisbon', roles: { ...branch, accessSwitch: 6, printer: 4 } },
];

/** Hosts of the second customer, whose machines are monitored by a satellite. */
export const customerSites: Site[] = [
  {
    name: 'Tallinn plant',
    code: 'tll',
    zone: 'Europe/Tallinn',
    roles: { router: 1, coreSwitch: 1, accessSwitch: 6, database: 2, application: 4, windows: 3, storage: 1, power: 2 },
  },
  {
    name: 'Riga plant',
    code: 'rix',
    zone: 'Europe/Riga',
    roles: { router: 1, accessSwitch: 5, database: 1, application: 3, windows: 3, power: 1 },
  },
];
