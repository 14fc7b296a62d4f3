import type {
  HostsLogAnswer,
  ServicesLogAnswer,
  SlaOutage,
  StatusLogRow,
} from '../../../../../renderer/reports/slas/status-log/status-logs.records';
import { found, idOf, type Answers, type Call } from '../../../rules/call';
import { pageOf } from '../../../rules/list';
import { duration, formatTime, parseTime } from '../../../world/clock';
import type { Host, Service } from '../../../world/records';
import { slasIn } from './sla-book';
import { countedTimes, evaluate, slaOf } from './sla-evaluation';
import { periodsIn } from './sla-periods';

type Row = StatusLogRow & { times: string[]; outages: SlaOutage[] };

/** One row for each period of the asked time, the newest first. */
function rowsOf(call: Call, object: Host | Service, host: Host): Row[] {
  const { world, query, user } = call;
  const now = world.clock.now();
  const sla = slaOf(world, slasIn(call), host);
  if (!sla) return [];
  const moment = (key: string, otherwise: number): number => {
    const [day = '', time = ''] = (query.get(`filter[${key}]`) ?? '').split('T');
    return parseTime(`${day.split('-').reverse().join('.')} ${time}`, user.timezone) ?? otherwise;
  };
  const span = { start: moment('from', now - 30 * 86400), end: Math.min(moment('to', now), now) };
  const text = (time: number): string => formatTime(time, user.timezone).slice(0, 16);
  const rows = periodsIn(sla.evaluation_interval, span, user.timezone).flatMap((period): Row[] => {
    const evaluated = evaluate(world, sla, object, countedTimes(world, sla, period, user.timezone));
    if (!evaluated) return [];
    return [
      {
        start: text(period.start),
        end: text(Math.min(period.end, now)),
        determined_outage_time_human_readable: duration(evaluated.outage),
        minimal_availability_percent: sla.minimal_availability ?? 0,
        determined_availability_percent: evaluated.availability,
        state: evaluated.state,
        times: evaluated.times.map(duration),
        outages: evaluated.outages.map(({ start, end, inDowntime, output }) => ({
          start: text(start),
          end: text(end),
          duration: duration(end - start),
          output,
          in_downtime: inDowntime,
        })),
      },
    ];
  });
  return query.get('direction') === 'asc' ? rows : rows.reverse();
}

function hostsLog(call: Call): HostsLogAnswer {
  const host = found(call.world.host(idOf(call)));
  const { rows, place } = pageOf(rowsOf(call, host, host), call.query);
  return {
    ...place,
    host: { id: host.id, name: host.name, address: host.address },
    slaHostStatusLog: rows.map(({ times: [up = '', down = '', unreachable = ''], outages, ...row }) => ({
      ...row,
      up_human_readable: up,
      down_human_readable: down,
      unreachable_human_readable: unreachable,
      sla_host_outages: outages,
    })),
  };
}

function servicesLog(call: Call): ServicesLogAnswer {
  const service = found(call.world.service(idOf(call)));
  const host = found(call.world.host(service.host_id));
  const { rows, place } = pageOf(rowsOf(call, service, host), call.query);
  return {
    ...place,
    service: { id: service.id, servicename: service.name, host: { id: host.id, name: host.name } },
    slaServiceStatusLog: rows.map(
      ({ times: [ok = '', warning = '', critical = '', unknown = ''], outages, ...row }) => ({
        ...row,
        ok_human_readable: ok,
        warning_human_readable: warning,
        critical_human_readable: critical,
        unknown_human_readable: unknown,
        sla_service_outages: outages,
      }),
    ),
  };
}

export const slaLogs: Answers = {
  'sla_module/sla_availability_status_hosts_log/index': hostsLog,
  'sla_module/sla_availability_status_services_log/index': servicesLog,
};
