import { ZoneClock } from '../../../shared/charts/zone-clock';
import { serverNow, userTimezone } from '../../../shared/time';
import type { ListParameters } from '../../../shared/lists';
import { fromWireDateTime, isFlagSet, toDateTimeInput, toWireDateTime, valuesOf } from '../../../shared/records';
import { isCalculated } from '../../report/verdict.component';
import type { QueryParameters } from '../../../shared/requests';
import { marker } from '../../../shared/translation/marker';
import type { HostStatusLogRow, ServiceStatusLogRow, SlaOutage, StatusLogRow } from './status-logs.records';

/** The two logs of what an agreement has seen of an object, and where they stand. */
export const statusLogs = {
  host: {
    route: '/sla_module/sla_availability_status_hosts_log/index',
    permission: 'slamodule.SlaAvailabilityStatusHostsLog.index',
    model: 'SlaAvailabilityStatusHostsLog',
  },
  service: {
    route: '/sla_module/sla_availability_status_services_log/index',
    permission: 'slamodule.SlaAvailabilityStatusServicesLog.index',
    model: 'SlaAvailabilityStatusServicesLog',
  },
} as const;

export type LoggedKind = keyof typeof statusLogs;

export const viewStatusLog = marker('View status log');

/** One period, of a host or of a service. */
export interface LogEntry {
  period: StatusLogRow;
  /** How long it was in each state, with the colour of the state. */
  times: readonly { text: string; look: string; label: string }[];
  /** Those that count come first. */
  outages: readonly SlaOutage[];
  /** How much availability was lost since the period before. */
  decline: number;
}

export function orderedOutages(sent: readonly SlaOutage[]): SlaOutage[] {
  const outages = valuesOf(sent).map((outage) => ({ ...outage, in_downtime: isFlagSet(outage.in_downtime) }));
  return [...outages.filter((outage) => !outage.in_downtime), ...outages.filter((outage) => outage.in_downtime)];
}

/**
 * The newest period comes first, so the next one in the list is the one before; the last one has none to compare with, nor
 * has one that isn't calculated yet: from nothing to nothing is no loss of 99 %.
 */
export const declines = (periods: readonly Pick<StatusLogRow, 'determined_availability_percent'>[]): number[] =>
  periods.map(({ determined_availability_percent: own }, place) => {
    const before = periods[place + 1]?.determined_availability_percent;
    return isCalculated(before) && isCalculated(own) ? Number(before) - Number(own) : 0;
  });

type Time = LogEntry['times'][number];

const entries = <Row extends StatusLogRow>(
  sent: readonly Row[],
  times: (row: Row) => readonly Time[],
  outages: (row: Row) => readonly SlaOutage[],
): LogEntry[] => {
  const rows = valuesOf(sent);
  const lost = declines(rows);
  return rows.map((row, place) => ({
    period: row,
    times: times(row),
    outages: orderedOutages(outages(row)),
    decline: lost[place]!,
  }));
};

const time = (text: string, look: string, label: string): Time => ({ text, look, label });

export const hostEntries = (rows: readonly HostStatusLogRow[]): LogEntry[] =>
  entries(
    rows,
    (row) => [
      time(row.up_human_readable, 'success', marker('Up')),
      time(row.down_human_readable, 'danger', marker('Down')),
      time(row.unreachable_human_readable, 'secondary', marker('Unreachable')),
    ],
    (row) => row.sla_host_outages,
  );

export const serviceEntries = (rows: readonly ServiceStatusLogRow[]): LogEntry[] =>
  entries(
    rows,
    (row) => [
      time(row.ok_human_readable, 'success', marker('Ok')),
      time(row.warning_human_readable, 'warning', marker('Warning')),
      time(row.critical_human_readable, 'danger', marker('Critical')),
      time(row.unknown_human_readable, 'secondary', marker('Unknown')),
    ],
    (row) => row.sla_service_outages,
  );

const day = 86_400_000;

/** The last 30 days and the next 60, unless the address names other moments (Unix times in seconds). */
export function logParameters(kind: LoggedKind, from?: string | null, to?: string | null): ListParameters {
  const now = serverNow().getTime();
  // The server reads these times on its user's clock, which may be another one than the desktop's
  const clock = new ZoneClock(userTimezone());
  const moment = (given: string | null | undefined, otherwise: number): string => {
    const seconds = given ? Number(given) : Number.NaN;
    return toWireDateTime(Number.isFinite(seconds) ? clock.localDate(seconds * 1000) : new Date(otherwise));
  };
  return {
    angular: true,
    scroll: true,
    sort: `${statusLogs[kind].model}.evaluation_start`,
    page: 1,
    direction: 'desc',
    'filter[from]': moment(from, now - 30 * day),
    'filter[to]': moment(to, now + 60 * day),
  };
}

/** This log takes its moments in the form of date fields: "2026-03-05T14:05". */
export function logQuery(parameters: ListParameters): QueryParameters {
  const sent = (key: string): string => {
    const moment = fromWireDateTime(String(parameters[key]));
    return moment ? toDateTimeInput(moment) : '';
  };
  return { ...parameters, 'filter[from]': sent('filter[from]'), 'filter[to]': sent('filter[to]') };
}
