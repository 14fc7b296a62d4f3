import type { ListAnswer } from '../../shared/lists/lists.records';
import type { Option } from '../../shared/records';

/** A rule gives something to the hosts whose `field` matches the expression. */
interface FieldRule {
  /** A key of `matchFields`. */
  field: string;
  regex: string;
}

export interface ServicetemplateRule extends FieldRule {
  servicetemplate_id: number;
}

export interface ServicetemplategroupRule extends FieldRule {
  servicetemplategroup_id: number;
}

export interface AgentcheckRule {
  agentcheck_id: number;
  regex: string;
}

/** For services that another monitoring product knows. */
export interface ExternalMonitoringRule {
  regex: string;
  servicetemplate_id: number;
}

/** What imported hosts get, as the form edits it and sends it back whole. */
export interface HostdefaultRecord {
  id?: number;
  container_id: number | null;
  name: string;
  description: string;
  hosttemplate_id: number;
  satellite_id: number;
  host_container_id: number | null;
  hostdefaults_to_containers_sharing: { _ids: number[] };
  hostdefaults_to_servicetemplates: ServicetemplateRule[];
  hostdefaults_to_servicetemplategroups: ServicetemplategroupRule[];
  hostdefaults_to_agentchecks: AgentcheckRule[];
  hostdefaults_to_servicetemplates_external_monitoring: ExternalMonitoringRule[];
}

/** Everything that the hosts of a container can get. */
export interface HostdefaultElements {
  sharingContainers: Option[];
  hosttemplates: Option[];
  servicetemplates: Option[];
  servicetemplategroups: Option[];
  satellites: Option[];
  agentchecks: Option[];
}

export interface HostdefaultRow {
  id: number;
  name: string;
  description: string;
  container: string;
  allowEdit: boolean;
}

export interface HostdefaultListAnswer extends ListAnswer {
  hostdefaults: HostdefaultRow[];
}
