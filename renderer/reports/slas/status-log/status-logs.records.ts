import type { ListAnswer } from '../../../shared/lists/lists.records';
import type { VerdictState } from '../../report/reports.records';

export interface SlaOutage {
  start: string;
  end: string;
  duration: string;
  /** What the check said. */
  output: string;
  /** It was planned and doesn't count. */
  in_downtime: boolean;
}

/** One evaluated period of a host or service. */
export interface StatusLogRow {
  start: string;
  end: string;
  determined_outage_time_human_readable: string;
  minimal_availability_percent: number;
  /** Nothing while it isn't calculated. */
  determined_availability_percent: number | string | null;
  state: VerdictState;
}

export type HostStatusLogRow = StatusLogRow &
  Record<'up_human_readable' | 'down_human_readable' | 'unreachable_human_readable', string> & {
    sla_host_outages: readonly SlaOutage[];
  };

export type ServiceStatusLogRow = StatusLogRow &
  Record<
    'ok_human_readable' | 'warning_human_readable' | 'critical_human_readable' | 'unknown_human_readable',
    string
  > & { sla_service_outages: readonly SlaOutage[] };

export interface HostsLogAnswer extends ListAnswer {
  host: { id: number; name: string; address: string };
  slaHostStatusLog: readonly HostStatusLogRow[];
}

export interface ServicesLogAnswer extends ListAnswer {
  service: { id: number; servicename: string; host: { id: number; name: string } };
  slaServiceStatusLog: readonly ServiceStatusLogRow[];
}
