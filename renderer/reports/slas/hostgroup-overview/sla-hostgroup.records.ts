import type { ListAnswer } from '../../../shared/lists/lists.records';
import type { HostsOfVerdict } from '../slas.records';

export interface HeatmapCell {
  host_name: string;
  sla_name: string;
  /** Below 1 the agreement is broken, from 1 to 2 it is kept. */
  heatmapValue: number;
}

export interface SlaHostgroupAnswer extends ListAnswer {
  slaStatusOverview: readonly HeatmapCell[];
  hostsNotInSla: HostsOfVerdict;
  hostsNotAvailable: HostsOfVerdict;
  heatmapData: {
    rows: number;
    columns: number;
    legendLabelFailed: string;
    legendLabelPassed: string;
    legendCsvHeader: string;
  };
}
