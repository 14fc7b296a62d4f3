/*
 * Turns the site and role tables into hosts and services, and adds the containers they lie in to
 * the tree. For each site it makes a location, then a folder for each kind of role, then the
 * hosts, each followed at once by its services. Random details are drawn from generators seeded
 * with the host and check names, so a machine keeps its details when others are added.
 */
import { checks, type CheckName, type Check } from './checks';
import { containerTypes, type ContainerTree } from './configuration';
import { customerSites, roles, sites, type RoleName, type Site } from './landscape';
import { between, randomFrom, uuidFrom } from './random';
import type { Host, Service, Template } from './records';

export interface Machines {
  hosts: Host[];
  services: Service[];
  /** Role of each host, by id: what the groups of the sample world are made of. */
  roleOf: Map<number, RoleName>;
  siteContainers: Map<string, number>;
}

/**
 * Container ids of the two tenants under which the locations are placed.
 */
export interface Tenants {
  company: number;
  customer: number;
}

/** Builds every machine of the sites, each in a folder of its site, with the services of its role. */
export function makeMachines(
  seed: string,
  tree: ContainerTree,
  tenants: Tenants,
  hosttemplates: Template[],
  times: number,
): Machines {
  const machines: Machines = { hosts: [], services: [], roleOf: new Map(), siteContainers: new Map() };
  // A service template's id is the check's position in this list plus one, so the service
  // templates must be numbered in the same order as the keys of checks.
  const checkNames = Object.keys(checks) as CheckName[];

  const addServices = (host: Host, names: CheckName[]): void => {
    for (const name of names) {
      const check: Check = checks[name];
      // The draws below are taken in sequence from this generator; a new draw between them would
      // change the later ones.
      const random = randomFrom(seed, host.name, name);
      machines.services.push({
        id: machines.services.length + 1,
        uuid: uuidFrom(seed, host.name, name),
        container_id: host.container_id,
        host_id: host.id,
        name: check.name,
        servicetemplate_id: checkNames.indexOf(name) + 1,
        service_type: check.command === 'check-by-agent' ? 16 : 1,
        servicegroups: { _ids: [] },
        own: random() < 0.1 ? { priority: between(random, 1, 5) } : {},
        disabled: random() < 0.015,
        monitored: random() > 0.01,
      });
    }
  };

  const addSite = (site: Site, place: number, tenant: number, satellite: number): void => {
    const location = tree.add(site.name, tenant, containerTypes.location).id;
    machines.siteContainers.set(site.code, location);
    // Begins empty for each site, so equal folder names at two sites stay separate containers.
    const folders = new Map<string, number>();
    let router: number | undefined;
    // Counts the hosts of the site and gives the last two parts of the address. 10 gives 0 and 20,
    // 199 gives 0 and 209, 200 gives 1 and 10. The division must be read before the increment.
    let address = 10;
    for (const [name, count] of Object.entries(site.roles) as [RoleName, number][]) {
      const role = roles[name];
      const folder = folders.get(role.folder) ?? tree.add(role.folder, location, containerTypes.node).id;
      folders.set(role.folder, folder);
      for (let index = 1; index <= count * times; index++) {
        // Ids run from 1 without gaps, in the order of the list.
        const id = machines.hosts.length + 1;
        const hostname = `${site.code}-${role.code}-${String(index).padStart(2, '0')}`;
        const random = randomFrom(seed, hostname);
        const host: Host = {
          id,
          uuid: uuidFrom(seed, hostname),
          name: hostname,
          address: `10.${place}.${Math.floor(address / 200)}.${(address++ % 200) + 10}`,
          container_id: folder,
          hosttemplate_id: hosttemplates.find((template) => template.name === role.template)?.id ?? 1,
          satellite_id: satellite,
          host_type: 1,
          parenthosts: { _ids: router === undefined ? [] : [router] },
          hostgroups: { _ids: [] },
          hosts_to_containers_sharing: { _ids: random() < 0.06 ? [tenants.customer] : [] },
          own: { description: `${role.text} ${index}`, tags: role.tags, priority: role.priority },
          disabled: random() < 0.02,
          monitored: random() > 0.015,
        };
        if (random() < 0.08) host.own.notes = 'Call the site manager before a restart.';
        machines.hosts.push(host);
        machines.roleOf.set(id, name);
        // Only the first router is kept. It has no parent itself, since this runs after its record
        // is made; a second router already gets the first as parent.
        if (name === 'router') router ??= id;
        addServices(host, role.checks);
      }
    }
  };

  sites.forEach((site, place) => addSite(site, 10 + place, tenants.company, 0));
  // The customer's sites get satellites 1 and 2; 0 above means that none is used.
  customerSites.forEach((site, place) => addSite(site, 40 + place, tenants.customer, place + 1));
  return machines;
}
