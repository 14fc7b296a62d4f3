import type { ListAnswer } from '../shared/lists/lists.records';
import type { ContainerTypesEnum, Option } from '../shared/records';

/** What somebody is for a container. The server's values are bits. */
export enum OrganizationalchartUserRoles {
  USER = 1,
  MANAGER = 2,
  REGION_MANAGER = 4,
}

/** Stored ones have numbers; a new one has a text of its own until the server has stored it. */
export type ChartId = number | string;

/** Somebody with a role on a node. The server may tell more about the user. */
export interface OrganizationalChartNodeUser {
  id: number;
  _joinData: { user_id: number; user_role: OrganizationalchartUserRoles };
  firstname?: string;
  lastname?: string;
  email?: string;
}

export interface ChartContainer {
  id: number;
  name: string;
  /** All containers above it, as text. */
  path: string;
  containertype_id: ContainerTypesEnum;
}

export interface OrganizationalChartNodeRecord {
  id: ChartId;
  /** 0 while none is chosen. */
  container_id: number;
  /** Given with the node and never changed. */
  containertype_id: ContainerTypesEnum;
  /** Its counts include all containers below its own. */
  recursive?: boolean;
  x_position: number;
  y_position: number;
  users: OrganizationalChartNodeUser[];
  /** In answers only, and only where the user may see it. */
  container?: ChartContainer;
}

/** A line from the superior node's lower edge to the subordinate's upper one. */
export interface OrganizationalChartConnectionRecord {
  id: ChartId;
  organizational_chart_output_node_id: ChartId;
  organizational_chart_input_node_id: ChartId;
}

export interface OrganizationalChartRecord {
  id?: number;
  name: string;
  description: string;
  organizational_chart_nodes: OrganizationalChartNodeRecord[];
  organizational_chart_connections: OrganizationalChartConnectionRecord[];
}

export interface OrganizationalChartRow {
  id: number;
  name: string;
  description: string;
  organizational_chart_nodes?: Pick<OrganizationalChartNodeRecord, 'id' | 'container'>[];
  allowEdit: boolean;
  allowView: boolean;
}

export interface OrganizationalChartListAnswer extends ListAnswer {
  all_organizationalcharts: OrganizationalChartRow[];
}

export interface OrganizationalChartViewAnswer {
  organizationalChart: OrganizationalChartRecord;
  allowEdit: boolean;
  /** The chart's containers, to go to. */
  containers: { key: number; value: Pick<ChartContainer, 'name' | 'containertype_id'> }[];
}

export interface ContainerOption extends Option {
  path: string;
}

/** What the nodes of each kind can stand for. */
export interface ChartContainers {
  tenants: ContainerOption[];
  locations: ContainerOption[];
  nodes: ContainerOption[];
}
