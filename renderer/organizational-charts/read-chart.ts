import { asNumbers, isFlagSet, Option, valuesOf } from '../shared/records';
import type {
  OrganizationalChartNodeRecord,
  OrganizationalChartNodeUser,
  OrganizationalChartRecord,
} from './organizationalcharts.records';

const readUser = ({ _joinData, ...user }: OrganizationalChartNodeUser): OrganizationalChartNodeUser => ({
  ...asNumbers(user, 'id'),
  _joinData: asNumbers(_joinData, 'user_id', 'user_role'),
});

/**
 * Numbers as numbers, whatever they came as: people whose role isn't recognised would be missing in the node's form, and be
 * gone with the next save.
 */
const readNode = (node: OrganizationalChartNodeRecord): OrganizationalChartNodeRecord => ({
  ...asNumbers(node, 'container_id', 'containertype_id'),
  // Without it the server decides what it counts
  ...(node.recursive === undefined || node.recursive === null ? {} : { recursive: isFlagSet(node.recursive) }),
  // Missing ones stay missing: as an empty list they would be saved over those that are stored
  ...(node.users ? { users: valuesOf(node.users).map(readUser) } : {}),
  ...(node.container ? { container: asNumbers(node.container, 'id', 'containertype_id') } : {}),
});

export const readOptions = <Choice extends Option>(options: readonly Choice[]): Choice[] =>
  valuesOf(options).map((option) => asNumbers(option, 'key'));

/** Lists with gaps in their keys arrive as records. */
export const readChart = (chart: OrganizationalChartRecord): OrganizationalChartRecord => ({
  ...chart,
  organizational_chart_nodes: valuesOf(chart.organizational_chart_nodes).map(readNode),
  organizational_chart_connections: valuesOf(chart.organizational_chart_connections),
});
