import type { ListAnswer } from '../../shared/lists/lists.records';
import type { Option } from '../../shared/records';

export interface StatuspagegroupRow {
  id: number;
  name: string;
  description: string | null;
  container: string;
  allowEdit: boolean;
}

export interface StatuspagegroupListAnswer extends ListAnswer {
  all_statuspagegroups: StatuspagegroupRow[];
}

/** A row of the matrix; one that the server has not saved yet has no id. */
export interface StatuspagegroupCollection {
  id?: number;
  name: string;
  description: string | null;
}

/** A column of the matrix. */
export interface StatuspagegroupCategory {
  id?: number;
  name: string;
}

/** A status page in a cell of the matrix. The server writes ids as numbers or as texts. */
export interface StatuspagegroupMembership {
  statuspagegroup_id: number | string;
  collection_id: number | string;
  category_id: number | string;
  statuspage_id: number | string;
}

export interface StatuspagegroupRecord {
  id?: number;
  container_id: number | null;
  name: string;
  description: string | null;
  /** BB code, as is the next one. */
  additional_information: string | null;
  further_information: string | null;
  show_ticker: boolean;
  statuspagegroup_collections: StatuspagegroupCollection[];
  statuspagegroup_categories: StatuspagegroupCategory[];
  statuspages_memberships: StatuspagegroupMembership[];
}

export interface StatuspagegroupStepTwoAnswer {
  statuspagegroup: StatuspagegroupRecord;
  /** Those that may be placed in the matrix. */
  statuspages: Option[];
}

export interface StatuspagegroupDetails {
  statuspagegroup: { name: string };
}

/** How a status page, a cell, a collection or a group is, as the server counts it. */
export enum CumulatedStatuspagegroupStatus {
  OPERATIONAL = 0,
  PERFORMANCE_ISSUES = 1,
  MAJOR_OUTAGE = 2,
  UNKNOWN = 3,
  /** The server's number for it may be any other. */
  NOT_IN_MONITORING = 4,
}

/** How many status pages of a cell are in each state. */
export interface StatuspagegroupCell {
  cumulatedState: number;
  total_not_monitored: number;
  total_performance_issues?: number;
  total_major_outage?: number;
  total_unknown?: number;
}

export interface StatuspagegroupProblem {
  cumulatedState: number;
  statuspage: { statuspage: { id?: number; name: string } };
  collection: { id?: number; name: string };
  category: { id?: number; name: string };
}

export interface StatupagegroupViewRootResponse {
  statuspagegroup: {
    name: string;
    description: string | null;
    additional_information: string | null;
    further_information: string | null;
    show_ticker: boolean;
    statuspagegroup_collections: { id?: number; name: string; cumulatedCollectionState: number | string }[];
    statuspagegroup_categories: { id?: number; name: string }[];
  };
  cumulatedStategroupState: number;
  totalHosts: number;
  totalServices: number;
  worstHostState: number;
  worstServiceState: number;
  /** A list of cells for each collection, with one cell for each category. */
  matrix: StatuspagegroupCell[][];
  problems: StatuspagegroupProblem[];
}
