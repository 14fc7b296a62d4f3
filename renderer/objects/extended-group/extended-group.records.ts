import type { HostRow } from '../../hosts/hosts.records';
import type { ServiceRow } from '../../services/services.records';
import type { ListAnswer } from '../../shared/lists/lists.records';

interface ExtendedGroup {
  id: number;
  uuid: string;
  container: { name: string };
}

export interface HostgroupExtendedAnswer extends ListAnswer {
  hostgroup: {
    Hostgroup: ExtendedGroup;
    StatusSummary: Record<'up' | 'down' | 'unreachable', number>;
    hasSLAHosts?: boolean;
    Hosts: readonly HostRow[];
  };
  /** The author of commands. */
  username: string;
}

export type GroupServiceRow = Omit<ServiceRow, 'Host' | 'Servicestatus' | 'Hoststatus'> & {
  Host: ServiceRow['Host'] & { name: string };
  Hoststatus: { currentState: number };
  Servicestatus: {
    currentState: number;
    acknowledgement_type: number;
    scheduledDowntimeDepth: number;
    lastHardStateChange: string;
    lastCheck: string;
    nextCheck: string;
    output: string;
  };
};

export interface ServicegroupExtendedAnswer extends ListAnswer {
  servicegroup: {
    Servicegroup: ExtendedGroup;
    StatusSummary: Record<'ok' | 'warning' | 'critical' | 'unknown', number>;
    Services: readonly GroupServiceRow[];
  };
  username: string;
}
