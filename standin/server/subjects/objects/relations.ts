import type { UsingObject } from '../../../../renderer/shared/used-by/used-by.records';
import type { UsedBy } from '../../rules/collection';
import type { CheckSettings, Host, Service, Template } from '../../world/records';
import type { World } from '../../world/world';

type Users = Record<string, UsingObject[]>;

const hostRow = ({ id, name, container_id }: Host): UsingObject => ({ id, name, container_id });
const templateRow = ({ id, name, template_name, container_id }: Template): UsingObject => ({
  id,
  name,
  template_name,
  container_id,
});

/** The templates, hosts and services whose own settings name an object; what they inherit counts at the template. */
export function usersInSettings(world: World, isUsed: (settings: Partial<CheckSettings>) => boolean): Users {
  const serviceRow = ({ id, name, container_id, host_id }: Service): UsingObject => ({
    id,
    name,
    container_id,
    _matchingData: { Hosts: { name: world.host(host_id)?.name ?? '' } },
  });
  return {
    Hosttemplates: world.hosttemplates.filter(({ settings }) => isUsed(settings)).map(templateRow),
    Servicetemplates: world.servicetemplates.filter(({ settings }) => isUsed(settings)).map(templateRow),
    Hosts: world.hosts.filter(({ own }) => isUsed(own)).map(hostRow),
    Services: world.services.filter(({ own }) => isUsed(own)).map(serviceRow),
  };
}

export const countOf = (users: Users): number => Object.values(users).reduce((sum, list) => sum + list.length, 0);

/** What keeps an object from being deleted: `state` names the page that lists its users. */
export function refusalFor(users: Users, state: string, id: number): UsedBy[] {
  const count = countOf(users);
  return count === 0 ? [] : [{ module: 'Core', state, message: `Used by ${count} other objects`, id }];
}
