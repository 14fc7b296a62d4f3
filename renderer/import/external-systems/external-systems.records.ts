import type { ListAnswer } from '../../shared/lists/lists.records';

/** "idoit" or "itop". */
export type SystemType = string;

/** Which attributes of a CMDB class make a host. */
export interface CustomMapping {
  classname: string;
  /** "custom", "PhysicalInterface" or "LogicalInterface"; only "custom" names the attribute of the address. */
  interface_type: string;
  hostname: string;
  address: string;
  description: string;
  software: string;
}

/** The objects of a CMDB class become host groups. */
export interface HostgroupMapping {
  classname: string;
  name_regex: string;
  ci_regex: string;
  container_id: number;
}

/** A CMDB that the server imports from, as the form edits it and sends it back whole. */
export interface ExternalSystemRecord {
  id?: number;
  container_id: number | null;
  name: string;
  description: string;
  system_type: SystemType;
  api_url: string;
  api_key: string;
  use_proxy: boolean | number | string;
  object_type_ids: (number | string)[];
  custom_data: { custom_mappings: CustomMapping[]; hostgroup_mappings: HostgroupMapping[] };
}

/** Whether the server has reached a CMDB. */
export interface Connectivity {
  status: boolean;
  msg?: { message: string };
}

export interface ExternalSystemRow {
  id: number;
  name: string;
  description: string;
  container: string;
  connected: Connectivity;
  allowEdit: boolean;
}

export interface ExternalSystemListAnswer extends ListAnswer {
  externalSystems: ExternalSystemRow[];
}

/** An object type that the CMDB offers. */
export interface DetectedObjectType {
  value: { id: number | string; title: string; type_group: string; type_group_title: string };
}

export interface ConnectionTestAnswer {
  status: Connectivity & { result?: DetectedObjectType[] };
}

/** An entry of the lists in which a system is chosen for an import. */
export interface ImportableSystem {
  id: number;
  name: string;
  system_type: SystemType;
}

/** An application of an iTop system: a host group once it is imported. */
export interface ItopApplication {
  identifier: string;
  name: string;
  description: string;
  /** Its members. */
  cis: number;
}

export interface ItopDataAnswer {
  applications: ItopApplication[];
  hasRootPrivileges: boolean;
}
