import { valuesOf } from '../../../shared/records';
import type { Evaluation, ReportedHost, ReportedPeriod, SlaLog, SlaReport } from '../slas.records';

export interface ReportFigures {
  total: string;
  up: string;
  out: string;
  outages: number;
  goal: number;
  achieved: number;
  passed: boolean;
}

/** A line of the report's table. A host without figures is the heading of its services. */
export interface ReportRow {
  kind: 'host' | 'service';
  id: number;
  name: string;
  figures?: ReportFigures;
}

const figuresOf = ({ outages, last_log_entry: entry }: SlaLog): ReportFigures => ({
  total: entry.evaluation_total_time_human_readable,
  up: entry.determined_availability_time_human_readable,
  out: entry.determined_outage_time_human_readable,
  outages: valuesOf(outages).length,
  goal: entry.minimal_availability_percent,
  achieved: entry.determined_availability_percent,
  passed: entry.passed,
});

/** Where services stand for themselves, their own figures decide whether they have passed. */
const aloneFigures = (log: SlaLog): ReportFigures => {
  const figures = figuresOf(log);
  return { ...figures, passed: Number(figures.achieved) >= Number(figures.goal) };
};

/** Each period with its hosts. */
export const periodsOf = ({
  evaluation_periods,
  hosts,
}: SlaReport): { period: ReportedPeriod; hosts: ReportedHost[] }[] => {
  const ofPeriods = valuesOf(hosts);
  return valuesOf(evaluation_periods).map((period, place) => ({ period, hosts: valuesOf(ofPeriods[place]) }));
};

/** What the table of one period shows: hosts with those services below them that were evaluated, or services only. */
export const reportRows = (hosts: readonly ReportedHost[], evaluation: Evaluation): ReportRow[] =>
  hosts.flatMap(({ host, sla_log, services }) => [
    { kind: 'host', id: host.id, name: host.name, ...(evaluation !== 3 && { figures: figuresOf(sla_log) }) },
    ...valuesOf(services).map(({ service, sla_log: log }): ReportRow => ({
      kind: 'service',
      id: service.id,
      name: service.servicename,
      figures: evaluation === 3 ? aloneFigures(log) : figuresOf(log),
    })),
  ]);
