import type { ListAnswer } from '../../shared/lists/lists.records';

/** Another monitoring product that hosts are imported from, as the forms edit it. */
export interface ExternalMonitoringRecord {
  id?: number;
  container_id: number | null;
  name: string;
  description: string;
  /** "icinga2", "opmanager" or "prtg". */
  system_type: string;
  /** The settings that the server describes for the type, by the names of their fields. */
  json_data: Record<string, unknown>;
}

export interface ExternalMonitoringRow {
  id: number;
  name: string;
  description: string;
  system_type: string;
  container: string;
  allowEdit: boolean;
}

export interface ExternalMonitoringListAnswer extends ListAnswer {
  externalMonitorings: ExternalMonitoringRow[];
}
