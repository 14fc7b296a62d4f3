import type {
  HostEvaluation,
  HostsOfVerdict,
  SlaDetailsAnswer,
  SlaHostsAnswer,
} from '../../../../../renderer/reports/slas/slas.records';
import type { SlaHostgroupAnswer } from '../../../../../renderer/reports/slas/hostgroup-overview/sla-hostgroup.records';
import type {
  SlaHostInformation,
  SlaObjectEvaluation,
  SlaServiceInformation,
} from '../../../../../renderer/reports/slas/sla-tab/sla-information.records';
import { found, idOf, numbersIn, type Answers, type Call } from '../../../rules/call';
import { csv } from '../../../rules/files';
import { pageOf } from '../../../rules/list';
import { compare } from '../../../rules/filter';
import { formatTime } from '../../../world/clock';
import type { Host } from '../../../world/records';
import { byId } from '../../../world/world';
import {
  achieved,
  askedSla,
  countedNow,
  currentPeriod,
  evaluatedHosts,
  hostsOf,
  isRelevant,
  shownSla,
  slasIn,
} from './sla-book';
import type { EvaluatedHost } from './sla-book';
import { countedTimes, evaluate, slaOf, timeTexts, type Evaluated } from './sla-evaluation';
import { periodAt } from './sla-periods';
import type { Sla } from './sla-samples';

const ranks = { success: 0, warning: 1, danger: 2 } as const;

const matchesText = (call: Call, key: string, text: string): boolean => {
  const wanted = call.query.get(`filter[${key}]`) ?? '';
  try {
    return new RegExp(wanted, 'i').test(text);
  } catch {
    return false;
  }
};

/** The filters that lists of hosts with their availability share. */
function passes(call: Call, host: Host, availability: number | undefined): boolean {
  const [from = 0, to = 100] = call.query.getAll('filter[determined_availability][]').map(Number);
  const containers = numbersIn(call.query.getAll('filter[Hosts.container_id][]'));
  return (
    matchesText(call, 'Hosts.name', host.name) &&
    (containers.length === 0 || containers.some((id) => call.world.isBelow(host.container_id, id))) &&
    (availability === undefined || (availability >= from && availability <= to))
  );
}

const lastUpdate = (call: Call): string => formatTime(call.world.clock.now() - 300, call.user.timezone);

function hostEvaluation(call: Call, { host, own, services }: EvaluatedHost): HostEvaluation[] {
  if (!own) return [];
  const evaluation_end = lastUpdate(call);
  const worst = [own, ...services.map((service) => service.own)].reduce((one, other) =>
    ranks[other.state] > ranks[one.state] ? other : one,
  );
  return [
    {
      ...timeTexts(own),
      host: { id: host.id, name: host.name },
      evaluation_end,
      host_state: own.state,
      host_state_number: ranks[own.state],
      state: worst.state,
      state_number: ranks[worst.state],
      sla_availability_status_services: services.map(({ service, own: figures }) => ({
        ...timeTexts(figures),
        service_id: service.id,
        servicename: service.name,
        state: figures.state,
        evaluation_end,
      })),
    },
  ];
}

const sortKeys: Record<string, (row: HostEvaluation) => unknown> = {
  'Hosts.name': ({ host }) => host.name,
  determined_availability: ({ determined_availability_percent }) => determined_availability_percent,
};

function viewDetails(call: Call): SlaDetailsAnswer {
  const sla = askedSla(call);
  const hosts = evaluatedHosts(call, sla, countedNow(call, sla));
  const inState = (state: string | undefined): HostsOfVerdict => {
    const ids = hosts.filter(({ own }) => own?.state === state).map(({ host }) => host.id);
    return { count: ids.length, ids };
  };
  const worst = hosts
    .flatMap(({ host, own }) => (own ? [{ name: host.name, determined_availability: own.availability }] : []))
    .sort((one, other) => one.determined_availability - other.determined_availability);
  const key = sortKeys[call.query.get('sort') ?? ''] ?? sortKeys['determined_availability']!;
  const sign = call.query.get('direction') === 'desc' ? -1 : 1;
  const rows = hosts
    .filter(({ host, own }) => passes(call, host, own?.availability))
    .flatMap((host) => hostEvaluation(call, host))
    .sort((one, other) => sign * compare(key(one), key(other)));
  const { rows: slaDetails, place } = pageOf(rows, call.query);
  return {
    ...place,
    sla: {
      ...shownSla(call, sla),
      status_percent: achieved(hosts),
      hostsOverview: {
        failed: inState('danger'),
        warning: inState('warning'),
        passed: inState('success'),
        not_calculated: inState(undefined),
        top10: worst.slice(0, 10),
      },
    },
    slaDetails,
  };
}

function hosts(call: Call): SlaHostsAnswer {
  const { world } = call;
  const sla = askedSla(call);
  const isAddress = call.query.get('sort') === 'Hosts.address';
  const sign = call.query.get('direction') === 'desc' ? -1 : 1;
  const found = hostsOf(call, sla)
    .filter((host) => matchesText(call, 'Hosts.name', host.name))
    .sort((one, other) => sign * compare(isAddress ? one.address : one.name, isAddress ? other.address : other.name));
  const { rows, place } = pageOf(found, call.query);
  return {
    ...place,
    sla: { id: sla.id, name: sla.name, allowEdit: world.mayEdit(call.user, sla.container_id) },
    hosts: rows.map((host) => {
      const hosttemplate = byId(world.hosttemplates, host.hosttemplate_id);
      return {
        id: host.id,
        name: host.name,
        address: host.address,
        primary_container: world.containerPath(host.container_id),
        sla_id: Number(host.own['sla_id'] ?? 0),
        hosttemplate: hosttemplate ? { id: hosttemplate.id, name: hosttemplate.name } : null,
        services: world.servicesOf(host).map((service) => {
          const servicetemplate = byId(world.servicetemplates, service.servicetemplate_id);
          const own = service.own['sla_relevant'];
          return {
            id: service.id,
            servicename: service.name,
            is_sla_relevant: isRelevant(call, service),
            sla_relevant: own === undefined ? null : Number(own),
            servicetemplate: servicetemplate ? { id: servicetemplate.id, name: servicetemplate.template_name } : null,
          };
        }),
      };
    }),
  };
}

/** Broken agreements come to lie below 1, the nearer to their goal the higher; kept ones from 1 to 2. */
const heat = ({ minimal_availability }: Sla, availability: number): number => {
  const goal = minimal_availability ?? 0;
  const value = availability < goal ? availability / goal : 1 + (availability - goal) / Math.max(0.001, 100 - goal);
  return Number(value.toFixed(3));
};

function hostgroupOverview(call: Call, id = idOf(call)): SlaHostgroupAnswer {
  const { world } = call;
  const group = found(byId(world.hostgroups, id));
  const members = world.hosts
    .filter((host) => host.hostgroups._ids.includes(group.id))
    .map((host) => {
      const sla = slaOf(world, slasIn(call), host);
      return { host, sla, own: sla && evaluate(world, sla, host, countedNow(call, sla)) };
    });
  const without = (kind: (member: (typeof members)[number]) => boolean): HostsOfVerdict => {
    const ids = members.filter(kind).map(({ host }) => host.id);
    return { count: ids.length, ids };
  };
  const slaStatusOverview = members.flatMap(({ host, sla, own }) =>
    sla && own && passes(call, host, own.availability)
      ? [{ host_name: host.name, sla_name: sla.name, heatmapValue: heat(sla, own.availability) }]
      : [],
  );
  return {
    slaStatusOverview,
    hostsNotInSla: without(({ sla }) => !sla),
    hostsNotAvailable: without(({ sla, own }) => sla !== undefined && !own),
    heatmapData: {
      rows: Math.ceil(slaStatusOverview.length / 12),
      columns: 12,
      legendLabelFailed: 'SLA failed',
      legendLabelPassed: 'SLA passed',
      legendCsvHeader: 'Host;SLA;Availability',
    },
  };
}

const percentOut = ({ total, outage }: Evaluated): number => Number(((outage / total) * 100).toFixed(3));

const figuresOf = (call: Call, sla: Sla, evaluated: Evaluated): SlaObjectEvaluation => ({
  ...timeTexts(evaluated),
  state: evaluated.state,
  determined_number_outages: evaluated.outages.length,
  determined_outage_time_percent: percentOut(evaluated),
  minimal_availability_percent: sla.minimal_availability ?? 0,
  evaluation_end: lastUpdate(call),
});

function datesOf(call: Call, sla: Sla) {
  const { start, end } = currentPeriod(call, sla);
  const days = (seconds: number): number => Math.round(seconds / 86400);
  const passed = Math.floor((call.world.clock.now() - start) / 86400);
  const text = (time: number): string => formatTime(time, call.user.timezone).slice(0, 16);
  return {
    start_user_format: text(start),
    end_user_format: text(end),
    days_passed: passed,
    days_left: days(end - start) - passed,
    total_days: days(end - start),
  };
}

function hostInformation(call: Call): SlaHostInformation {
  const host = found(call.world.host(idOf(call)));
  const sla = found(slaOf(call.world, slasIn(call), host));
  const [evaluated] = evaluatedHosts(call, sla, countedNow(call, sla), [host]);
  const own = evaluated?.own;
  return {
    sla: shownSla(call, sla),
    response: own
      ? {
          host: figuresOf(call, sla, own),
          services: evaluated.services
            .map(({ service, own: figures }) => ({
              ...figuresOf(call, sla, figures),
              service_id: service.id,
              servicename: service.name,
            }))
            .sort((one, other) => one.determined_availability_percent - other.determined_availability_percent),
          evaluationDateDetails: datesOf(call, sla),
        }
      : null,
  };
}

function serviceInformation(call: Call): SlaServiceInformation {
  const { world, user } = call;
  const service = found(world.service(idOf(call)));
  const sla = found(slaOf(world, slasIn(call), found(world.host(service.host_id))));
  const own = evaluate(world, sla, service, countedNow(call, sla));
  const log = [];
  let time = world.clock.now();
  for (let count = 0; count < 10; count++) {
    const period = periodAt(sla.evaluation_interval, time, user.timezone);
    time = period.start - 1;
    const figures = evaluate(world, sla, service, countedTimes(world, sla, period, user.timezone));
    if (!figures) continue;
    log.push({
      evaluation_start: formatTime(period.start, user.timezone).slice(0, 10),
      determined_number_outages: figures.outages.length,
      minimal_availability_percent: sla.minimal_availability ?? 0,
      determined_availability_percent: figures.availability,
      state: figures.state,
    });
  }
  return {
    sla: shownSla(call, sla),
    response: own
      ? { service: { ...figuresOf(call, sla, own), log }, evaluationDateDetails: datesOf(call, sla) }
      : null,
  };
}

export const slaDetails: Answers = {
  'sla_module/slas/viewDetails': viewDetails,
  'sla_module/slas/hosts': hosts,
  'sla_module/slas/slaHostInformation': hostInformation,
  'sla_module/slas/slaServiceInformation': serviceInformation,
  'sla_module/slas/slaHostgroupHostsStatusOverview': (call) => hostgroupOverview(call),
  'sla_module/slas/slaHostgroupHostsStatusToCsv': (call) =>
    csv(
      [
        ['Host', 'SLA', 'Status'],
        ...hostgroupOverview(call, Number(call.query.get('hostgroupId'))).slaStatusOverview.map((cell) => [
          cell.host_name,
          cell.sla_name,
          cell.heatmapValue < 1 ? 'FAILED' : 'PASSED',
        ]),
      ],
      'sla-hosts',
    ),
};

/** The short word about a host or service that its page asks for. */
export function slaOverview(call: Call, object: Parameters<typeof evaluate>[2] | undefined): object | false {
  const host = object && ('host_id' in object ? call.world.host(object.host_id) : object);
  const sla = host && slaOf(call.world, slasIn(call), host);
  const own = sla && evaluate(call.world, sla, object, countedNow(call, sla));
  return own ? { state: own.state, determined_availability_percent: own.availability } : false;
}
