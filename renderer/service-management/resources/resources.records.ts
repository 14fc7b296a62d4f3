import type { ListAnswer } from '../../shared/lists/lists.records';
import type { ScmSettings } from '../scm-settings/scm-settings.records';

export enum ResourceStatusesEnum {
  UNCONFIRMED = 0,
  OK = 1,
  WARNING = 2,
  CRITICAL = 3,
}

/** How many resources are in each status, by its number. */
export type StatusSummary = readonly [unconfirmed: number, ok: number, warning: number, critical: number];

export interface NamedUser {
  id: number;
  firstname: string;
  lastname: string;
}

/** What a form edits and sends; members that no field shows go back as they came. */
export interface ResourceRecord {
  id?: number;
  name: string;
  description: string;
  resourcegroup_id: number;
}

export interface ResourceRow extends ResourceRecord {
  id: number;
  resourcegroup: { container: { name: string } };
  status: ResourceStatusesEnum;
  /** The last status no longer counts: a new one is due. */
  is_expired: boolean;
  /** The signed-in user is assigned to it. */
  my_resource: boolean;
  allow_edit: boolean;
  allow_set_status: boolean;
  /** Who reported the last status. */
  user: NamedUser | null;
  comment: string | null;
  /** Formatted by the server. */
  human_last_updated: string;
}

export interface ResourceListAnswer extends ListAnswer {
  all_resources: ResourceRow[];
  myResourceGroupIds: number[];
  settings: ScmSettings;
}

export interface ResourceStatusLog {
  state_time: string;
  timeAgoInWords: string;
  /** Null: nobody had reported one in time. */
  status: ResourceStatusesEnum | null;
  user: NamedUser | null;
  comment: string | null;
}

export interface ResourceStatusLogAnswer extends ListAnswer {
  statuslog: ResourceStatusLog[];
}
