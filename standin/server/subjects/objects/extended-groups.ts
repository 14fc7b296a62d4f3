import type { Subject } from '../../router';
import { Refusal, type Call } from '../../rules/call';
import { listAnswer } from '../../rules/list';
import { countStates } from '../../world/status';
import type { Group, Host, Service } from '../../world/records';
import { fullName } from '../hosts/host-rows';

function chosen(call: Call, groups: readonly Group[]): Group {
  const group = groups.find(({ id }) => id === Number(call.ids[0]));
  if (!group) throw new Refusal(404, { message: 'Not found' });
  return group;
}

const partOf = ({ id, uuid, container }: Group): object => ({ id, uuid, container: { name: container.name } });

const summary = ({ world }: Call, objects: (Host | Service)[], names: readonly string[]): object =>
  Object.fromEntries(countStates(world, objects, names.length).map((count, place) => [names[place], count]));

/** The status pages of host groups and service groups. */
export const extendedGroups: Subject = {
  answers: () => ({
    'hostgroups/loadHostgroupWithHostsById': (call) => {
      const group = chosen(call, call.world.hostgroups);
      const hosts = call.world.hosts.filter(({ hostgroups }) => hostgroups._ids.includes(group.id));
      const { all_hosts, ...place } = listAnswer(call.collections.get<Host>('hosts'), call, hosts) as {
        all_hosts: object[];
      };
      return {
        ...place,
        hostgroup: {
          Hostgroup: partOf(group),
          StatusSummary: summary(call, hosts, ['up', 'down', 'unreachable']),
          hasSLAHosts: group.id % 2 === 0,
          Hosts: all_hosts,
        },
        username: fullName(call),
      };
    },
    'servicegroups/loadServicegroupWithServicesById': (call) => {
      const group = chosen(call, call.world.servicegroups);
      const services = call.world.services.filter(({ servicegroups }) => servicegroups._ids.includes(group.id));
      const { all_services, ...place } = listAnswer(call.collections.get<Service>('services'), call, services) as {
        all_services: object[];
      };
      return {
        ...place,
        servicegroup: {
          Servicegroup: partOf(group),
          StatusSummary: summary(call, services, ['ok', 'warning', 'critical', 'unknown']),
          Services: all_services.map((row) => {
            const { Hoststatus, Servicestatus } = row as Record<string, Record<string, unknown>>;
            return {
              ...row,
              Hoststatus: { ...Hoststatus, currentState: Number(Hoststatus?.['currentState'] ?? 0) },
              Servicestatus: { ...Servicestatus, lastHardStateChange: Servicestatus?.['last_state_change'] },
            };
          }),
        },
        username: fullName(call),
      };
    },
  }),
};
