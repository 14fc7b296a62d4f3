import type { Recipients } from '../resourcegroups/resourcegroups.records';
import type { ResourceStatusesEnum, StatusSummary } from '../resources/resources.records';

/** A part of the chart. Sizes, colours and whatever else the server gives go to the chart as they are. */
export interface SunburstNode {
  name: string;
  type?: string;
  id?: number | string;
  resourcegroup_id?: number | string;
  resource_id?: number | string;
  children?: SunburstNode[];
  [setting: string]: unknown;
}

export interface SummarisedResource {
  id: number;
  name: string;
  description: string;
  /** The last one that was reported, and the one that counts now. */
  status: ResourceStatusesEnum;
  current_status: ResourceStatusesEnum;
  /** Formatted by the server. */
  last_update: string;
  username: string;
  user: { id: number } | null;
  comment: string | null;
}

export interface SummarisedGroup extends Recipients {
  id: number;
  container: { name: string };
  description: string;
  statesummary: StatusSummary;
  resources?: SummarisedResource[];
}

export interface SummaryAnswer {
  globalStatusSummary: StatusSummary;
  mapSummary: SunburstNode[];
  resourcegroups: SummarisedGroup[];
}
