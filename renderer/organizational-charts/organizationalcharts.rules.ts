import type { ListParameters } from '../shared/lists';
import { ContainerTypesEnum } from '../shared/records';
import { marker } from '../shared/translation/marker';
import {
  ChartContainers,
  OrganizationalChartNodeRecord,
  OrganizationalChartNodeUser,
  OrganizationalChartRecord,
  OrganizationalchartUserRoles as Roles,
} from './organizationalcharts.records';

export const OrganizationalChartListParams = (): ListParameters => ({
  angular: true,
  scroll: true,
  sort: 'OrganizationalCharts.name',
  page: 1,
  direction: 'asc',
  'filter[OrganizationalCharts.name]': '',
  'filter[OrganizationalCharts.description]': '',
});

export const freshChart = (): OrganizationalChartRecord => ({
  name: '',
  description: '',
  organizational_chart_nodes: [],
  organizational_chart_connections: [],
});

export interface NodeKind {
  type: ContainerTypesEnum;
  label: string;
  /** Where the containers for it stand in the server's answer. */
  list: keyof ChartContainers;
  colour: string;
}

export const nodeKinds: readonly NodeKind[] = [
  { type: ContainerTypesEnum.CT_TENANT, label: marker('Tenant'), list: 'tenants', colour: '#f44' },
  { type: ContainerTypesEnum.CT_LOCATION, label: marker('Location'), list: 'locations', colour: '#f80' },
  { type: ContainerTypesEnum.CT_NODE, label: marker('Node'), list: 'nodes', colour: 'light-dark(#00695c, #4db6ac)' },
];

export const kindOfNode = ({ containertype_id }: OrganizationalChartNodeRecord): NodeKind =>
  nodeKinds.find(({ type }) => type === containertype_id) ?? nodeKinds[2]!;

/** From the one who answers for most to those who work there. */
export const userRoles: readonly { role: Roles; label: string }[] = [
  { role: Roles.REGION_MANAGER, label: marker('Region managers') },
  { role: Roles.MANAGER, label: marker('Managers') },
  { role: Roles.USER, label: marker('Users') },
];

export const nameOfUser = ({ id, firstname, lastname }: OrganizationalChartNodeUser): string =>
  [firstname, lastname].filter(Boolean).join(' ') || `#${id}`;

export const usersIn = (role: Roles, users: readonly OrganizationalChartNodeUser[]): OrganizationalChartNodeUser[] =>
  users.filter(({ _joinData }) => _joinData.user_role === role);
