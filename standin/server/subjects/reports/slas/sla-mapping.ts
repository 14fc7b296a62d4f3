import type {
  AssignToHostsAnswer,
  HostMappingRuleRecord,
  MappedHostsAnswer,
} from '../../../../../renderer/reports/slas/host-mapping/host-mapping-rules.records';
import { isRecord, Refusal, type Answers, type Call } from '../../../rules/call';
import { compare } from '../../../rules/filter';
import { pageOf } from '../../../rules/list';
import type { Host } from '../../../world/records';
import { byId } from '../../../world/world';
import { askedSla, isRelevant, slasIn } from './sla-book';
import { slaOf } from './sla-evaluation';

interface Rule {
  hostname: string;
  description: string;
  servicename: string;
  tags: string[];
  notTags: string[];
  serviceTags: string[];
  notServiceTags: string[];
  onlyUnassigned: boolean;
}

/** While a pattern is being typed it finds nothing; one that is saved has to be whole. */
const pattern = (text: string, field: string, isSaved: boolean): RegExp => {
  try {
    return new RegExp(text, 'i');
  } catch {
    if (!isSaved) return /(?!)/;
    throw new Refusal(400, { success: false, error: { [field]: { regex: 'This is no valid regular expression' } } });
  }
};

const tagsOf = (text: unknown): string[] => (typeof text === 'string' ? text.split(',').filter(Boolean) : []);

const fitsTags = (own: readonly string[], wanted: readonly string[], unwanted: readonly string[]): boolean =>
  wanted.every((tag) => own.includes(tag)) && !unwanted.some((tag) => own.includes(tag));

function matching(call: Call, rule: Rule): Host[] {
  const { world } = call;
  const isSaved = call.method === 'POST';
  const hostname = pattern(rule.hostname, 'hostname_regex', isSaved);
  const servicename = pattern(rule.servicename, 'servicename_regex', isSaved);
  const asksServices = rule.servicename !== '' || rule.serviceTags.length + rule.notServiceTags.length > 0;
  return world.hosts.filter((host) => {
    const settings = world.settings(host);
    return (
      hostname.test(host.name) &&
      settings.description.toLowerCase().includes(rule.description.toLowerCase()) &&
      fitsTags(tagsOf(settings.tags), rule.tags, rule.notTags) &&
      (!rule.onlyUnassigned || !slaOf(world, slasIn(call), host)) &&
      (!asksServices ||
        world
          .servicesOf(host)
          .some(
            (service) =>
              servicename.test(service.name) &&
              fitsTags(tagsOf(world.settings(service).tags), rule.serviceTags, rule.notServiceTags),
          ))
    );
  });
}

function loadHosts(call: Call): MappedHostsAnswer {
  const { query, world } = call;
  const text = (key: string): string => query.get(`filter[${key}]`) ?? '';
  const tags = (key: string): string[] => query.getAll(`filter[${key}][]`);
  const found = matching(call, {
    hostname: text('Hosts.name'),
    description: text('hostdescription'),
    servicename: text('servicename'),
    tags: tags('Hosts.keywords'),
    notTags: tags('Hosts.not_keywords'),
    serviceTags: tags('Services.keywords'),
    notServiceTags: tags('Services.not_keywords'),
    onlyUnassigned: query.get('onlyUnassigned') === 'true',
  });
  const key = query.get('sort') === 'Hosts.address' ? 'address' : 'name';
  const sign = query.get('direction') === 'desc' ? -1 : 1;
  const { rows, place } = pageOf(
    found.sort((one, other) => sign * compare(one[key], other[key])),
    query,
  );
  return {
    ...place,
    hosts: rows.map((host) => {
      const sla = slaOf(world, slasIn(call), host);
      const settings = world.settings(host);
      return {
        id: host.id,
        name: host.name,
        address: host.address,
        hostdescription: settings.description,
        hosttags: settings.tags,
        primary_container: world.containerPath(host.container_id),
        sla: sla ? { id: sla.id, name: sla.name } : null,
        services: world.servicesOf(host).map((service) => ({
          id: service.id,
          servicename: service.name,
          description: world.settings(service).description,
          servicetags: world.settings(service).tags,
          is_sla_relevant: Number(isRelevant(call, service)),
        })),
      };
    }),
  };
}

function assign(call: Call): AssignToHostsAnswer | object {
  const { body, world } = call;
  const sla = askedSla(call);
  if (call.method === 'GET') {
    const { id, name, host_mapping_rule } = sla;
    return { sla: { id, name, host_mapping_rule, allowEdit: world.mayEdit(call.user, sla.container_id) } };
  }
  const text = (key: string): string => (typeof body[key] === 'string' ? body[key] : '');
  const hosts = matching(call, {
    hostname: text('hostname_regex'),
    description: text('description'),
    servicename: text('servicename_regex'),
    tags: tagsOf(body['host_keywords']),
    notTags: tagsOf(body['host_not_keywords']),
    serviceTags: tagsOf(body['service_keywords']),
    notServiceTags: tagsOf(body['service_not_keywords']),
    onlyUnassigned: body['only_unassigned'] === true,
  });
  for (const host of hosts) host.own = { ...host.own, sla_id: sla.id };
  if (body['save_options'] === true) {
    const { save_options, filter, ...rule } = body;
    sla.host_mapping_rule = { ...rule, id: sla.id } as unknown as HostMappingRuleRecord;
    if (!isRecord(filter)) call.notes.push('the rule came without its filter');
  }
  return { success: true, hosts: hosts.length, sla: byId(slasIn(call), sla.id) };
}

export const slaMapping: Answers = {
  'sla_module/host_mapping_rules/assignToHosts': assign,
  'sla_module/host_mapping_rules/loadHostsBySlaId': loadHosts,
};
