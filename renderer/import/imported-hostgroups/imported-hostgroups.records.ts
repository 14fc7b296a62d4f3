import type { ListAnswer } from '../../shared/lists/lists.records';
import type { ImportableSystem } from '../external-systems/external-systems.records';

/** A host group that was read from a CMDB. */
export interface ImportedHostgroupRow {
  id: number;
  name: string;
  description: string;
  created: string;
  modified: string;
  /** 1 once it is in the monitoring. */
  imported: number;
  /** The group that was made of it. */
  hostgroup?: { id?: number; uuid: string } | null;
  allowView: boolean;
  allowEdit: boolean;
}

export interface ImportedHostgroupListAnswer extends ListAnswer {
  importedhostgroups: ImportedHostgroupRow[];
  /** Those that host groups can be imported from. */
  externalSystems: ImportableSystem[];
}

export interface ImportedHostgroupView {
  importedhostgroup: {
    ImportedHostgroup: {
      name: string;
      identifier: string;
      description: string;
      container_id: number;
      imported_hosts?: { id: number; name: string }[];
    };
  };
  containerPath: string;
}

/** Where a host group of the monitoring came from. */
export interface HostgroupOrigin {
  name: string;
  hostgroup?: { uuid: string };
  external_system?: { id: number; name: string };
}
