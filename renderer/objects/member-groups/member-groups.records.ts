import type { ListAnswer } from '../../shared/lists/lists.records';
import type { GroupRecord } from '../group-form/group-form.records';

/** A group of hosts or of services in the list of its kind. Its name is the name of its container. */
export interface MemberGroupRow {
  id: number;
  container: { name: string };
  description: string;
  /** The server writes this once for each kind of group. */
  allowEdit?: boolean;
  allow_edit?: boolean;
  hasSLAHosts?: boolean;
  /** The configuration import knows more about the group. */
  additionalInformationExists?: boolean;
}

export interface HostgroupListAnswer extends ListAnswer {
  all_hostgroups: readonly MemberGroupRow[];
}

export interface ServicegroupListAnswer extends ListAnswer {
  all_servicegroups: readonly MemberGroupRow[];
}

interface Ids {
  _ids: number[];
}

export interface HostgroupRecord extends GroupRecord {
  hostgroup_url: string;
  hosts: Ids;
  hosttemplates: Ids;
}

export interface ServicegroupRecord extends GroupRecord {
  servicegroup_url: string;
  services: Ids;
  servicetemplates: Ids;
}

export interface MemberGroupCopySource {
  id: number;
  description: string;
  container: { name: string };
}

/** Members that are added to an existing group. */
export interface HostgroupAppendRecord {
  Hostgroup: { id: number; hosts: Ids };
}

export interface ServicegroupAppendRecord {
  Servicegroup: { id: number; services: Ids };
}
