import type { SlaRecord } from '../../../../../renderer/reports/slas/slas.records';
import type { HostMappingRuleRecord } from '../../../../../renderer/reports/slas/host-mapping/host-mapping-rules.records';
import { byId, type World } from '../../../world/world';

/** An agreement as the server keeps it. */
export type Sla = SlaRecord & { id: number; start_date: string; host_mapping_rule: HostMappingRuleRecord | null };

type Sample = Partial<SlaRecord> & Pick<SlaRecord, 'name' | 'description'> & { hosts: RegExp; template?: string };

const samples: readonly Sample[] = [
  {
    name: 'Web shop',
    description: 'Shop pages and order databases, promised to the sales department',
    hosts: /-(web|db)-/,
    minimal_availability: 99.5,
    warning_threshold: 99.8,
  },
  {
    name: 'Baltic Foods',
    description: 'All machines that we run for this customer, reported each month',
    hosts: /^$/,
    minimal_availability: 98,
    warning_threshold: 99,
    report_send_interval: 'MONTH',
    report_format: 6,
    users: { _ids: [1] },
  },
  {
    name: 'Warehouse network',
    description: 'Scanners and sorting lines need it during the shifts',
    hosts: /^$/,
    template: 'Network device',
    timeperiod_id: 3,
    evaluation_interval: 'WEEK',
    minimal_availability: 99.9,
    warning_threshold: 99.95,
  },
  {
    name: 'Office printers',
    description: 'One that works on each floor',
    hosts: /-prn?-/,
    timeperiod_id: 2,
    evaluation_interval: 'QUARTER',
    minimal_availability: 90,
    warning_threshold: 0,
    hard_state_only: 1,
  },
  {
    name: 'New data centre',
    description: 'Begins when the first machines are there',
    hosts: /^$/,
    minimal_availability: 99.9,
  },
];

/** The agreements of the sample company. Hosts get theirs as an administrator would have set it: themselves or by template. */
export function sampleSlas(world: World): Sla[] {
  const customer = world.containers.find(({ name }) => name === 'Baltic Foods')?.id ?? 1;
  return samples.map(({ hosts, template, ...sample }, place) => {
    const id = place + 1;
    const isCustomers = sample.name === 'Baltic Foods';
    for (const host of world.hosts) {
      const isTheirs = world.isBelow(host.container_id, customer);
      if (isCustomers ? isTheirs : !isTheirs && hosts.test(host.name)) host.own = { ...host.own, sla_id: id };
    }
    const hosttemplate = world.hosttemplates.find(({ name }) => name === template);
    if (hosttemplate) hosttemplate.settings = { ...hosttemplate.settings, sla_id: id };
    return {
      id,
      container_id: isCustomers ? customer : (byId(world.containers, 2)?.id ?? 1),
      evaluation_interval: 'MONTH',
      timeperiod_id: 1,
      minimal_availability: null,
      warning_threshold: null,
      hard_state_only: 0,
      consider_downtimes: 1,
      report_send_interval: 'NEVER',
      report_format: 2,
      users: { _ids: [] },
      start_date: '2026-01-01',
      host_mapping_rule: null,
      ...sample,
    };
  });
}
