import type {
  ChartContainers,
  ChartId,
  ContainerOption,
  OrganizationalChartNodeRecord,
  OrganizationalChartRecord,
  OrganizationalChartRow,
  OrganizationalChartViewAnswer,
} from '../../../../renderer/organizational-charts/organizationalcharts.records';
import type { Subject } from '../../rules/subject';
import { insert, validate } from '../../rules/actions';
import { found, idOf, Refusal, type Answers, type Call } from '../../rules/call';
import type { Collection } from '../../rules/collection';
import { containerTypes } from '../../world/configuration';
import type { User } from '../../world/records';
import { byId, type World } from '../../world/world';
import { sampleCharts, type StoredChart } from './organizationalcharts-samples';

const path = 'organizationalCharts';
const chartsIn = ({ collections }: Call): Collection<StoredChart> => collections.get<StoredChart>(path);

/** Somebody sees a chart when some of it lies in their containers. */
const maySee = (world: World, user: User, chart: StoredChart): boolean =>
  chart.organizational_chart_nodes.some((node) => world.mayEdit(user, node.container_id));

function joined(world: World, node: OrganizationalChartNodeRecord): OrganizationalChartNodeRecord {
  const container = byId(world.containers, node.container_id);
  const users = node.users.map((entry) => {
    const user = byId(world.users, entry.id);
    return user ? { ...entry, firstname: user.firstname, lastname: user.lastname, email: user.email } : entry;
  });
  if (!container) return { ...node, users };
  const { id, name, containertype_id } = container;
  return { ...node, users, container: { id, name, containertype_id, path: world.containerPath(id) } };
}

const formOf = (world: World, chart: StoredChart): OrganizationalChartRecord => ({
  ...chart,
  organizational_chart_nodes: chart.organizational_chart_nodes.map((node) => joined(world, node)),
});

type FieldErrors = Record<string, Record<string, unknown>>;
const empty = { _empty: 'This field cannot be left empty' };

/** The errors of each node, by its place in the sent list. */
function errorsOf(world: World, nodes: readonly OrganizationalChartNodeRecord[]): FieldErrors {
  const seen = new Set<number>();
  return Object.fromEntries(
    nodes.flatMap((node, place): [string, Record<string, unknown>][] => {
      const id = Number(node.container_id ?? 0);
      const isRepeated = seen.has(id);
      seen.add(id);
      if (!byId(world.containers, id)) return [[String(place), { container_id: empty }]];
      const taken = { _isUnique: 'This container is already part of the chart' };
      return isRepeated ? [[String(place), { container_id: taken }]] : [];
    }),
  );
}

/** New nodes and lines come with texts for ids: they get numbers, and the lines follow. */
function withStoredIds(sent: OrganizationalChartRecord, charts: readonly StoredChart[]): OrganizationalChartRecord {
  const nodes = charts.flatMap((chart) => chart.organizational_chart_nodes);
  const lines = charts.flatMap((chart) => chart.organizational_chart_connections);
  const counter = (items: readonly { id: ChartId }[]) => {
    let last = Math.max(0, ...items.map(({ id }) => Number(id)));
    return (id: ChartId): number => (typeof id === 'number' ? id : ++last);
  };
  const nodeId = counter(nodes);
  const lineId = counter(lines);
  const ids = new Map(sent.organizational_chart_nodes.map(({ id }) => [String(id), nodeId(id)]));
  const idAt = (id: ChartId): number => found(ids.get(String(id)));
  return {
    ...sent,
    organizational_chart_nodes: sent.organizational_chart_nodes.map(({ container: _joined, ...node }) => ({
      ...node,
      id: idAt(node.id),
      users: node.users.map(({ id, _joinData }) => ({ id, _joinData })),
    })),
    organizational_chart_connections: sent.organizational_chart_connections.map((line) => ({
      id: lineId(line.id),
      organizational_chart_output_node_id: idAt(line.organizational_chart_output_node_id),
      organizational_chart_input_node_id: idAt(line.organizational_chart_input_node_id),
    })),
  };
}

function save(call: Call): object {
  const { body, world } = call;
  const charts = chartsIn(call);
  const id = idOf(call);
  const stored = id ? found(byId(charts.items, id)) : undefined;
  const sent = { ...body } as unknown as OrganizationalChartRecord;
  const error: FieldErrors = validate(call.collections.at(path)!, body, stored?.id);
  const nodes = errorsOf(world, sent.organizational_chart_nodes);
  if (Object.keys(nodes).length > 0) error['organizational_chart_nodes'] = nodes;
  if (Object.keys(error).length > 0) throw new Refusal(400, { success: false, error });
  const record = withStoredIds(sent, charts.items);
  const chart = stored
    ? Object.assign(stored, record, { id: stored.id })
    : (insert(call.collections.at(path)!, { ...record }, call) as StoredChart);
  return { success: true, oc: formOf(world, chart) };
}

function containersFor({ user, world }: Call): ChartContainers {
  const options = (type: number): ContainerOption[] =>
    world.containers
      .filter(({ id, containertype_id }) => containertype_id === type && world.mayEdit(user, id))
      .map(({ id, name }) => ({ key: id, value: name, path: world.containerPath(id) }));
  return {
    tenants: options(containerTypes.tenant),
    locations: options(containerTypes.location),
    nodes: options(containerTypes.node),
  };
}

function view(call: Call): OrganizationalChartViewAnswer {
  const { user, world } = call;
  const chart = found(byId(chartsIn(call).items, idOf(call)));
  if (!maySee(world, user, chart)) throw new Refusal(403, { message: 'Forbidden' });
  const organizationalChart = formOf(world, chart);
  return {
    organizationalChart,
    allowEdit: world.mayEdit(user, chart.container_id),
    containers: organizationalChart.organizational_chart_nodes.flatMap(({ container }) =>
      container ? [{ key: container.id, value: container }] : [],
    ),
  };
}

const answers: Answers = {
  [`${path}/add`]: save,
  [`${path}/edit`]: (call) => {
    if (call.method !== 'GET') return save(call);
    return { organizational_chart: formOf(call.world, found(byId(chartsIn(call).items, idOf(call)))) };
  },
  [`${path}/loadOrganizationalChartById`]: view,
  [`${path}/loadOrganizationalChartsByContainerId`]: (call) => ({
    organizationalCharts: chartsIn(call)
      .items.filter((chart) => chart.organizational_chart_nodes.some((node) => node.container_id === idOf(call)))
      .map(({ id, name }) => ({ key: id, value: name })),
  }),
  [`${path}/loadContainers`]: containersFor,
  // Whoever works in a container or above it
  'OrganizationalChartNodes/loadUsers': (call) => ({
    users: call.world.users
      .filter((user) => call.world.mayEdit(user, idOf(call)))
      .map(({ id, firstname, lastname }) => ({ key: id, value: `${firstname} ${lastname}` })),
  }),
};

export const organizationalcharts: Subject = {
  collections: (world) => {
    const collection: Collection<StoredChart, OrganizationalChartRow> = {
      path,
      rows: 'all_organizationalcharts',
      model: 'OrganizationalChart',
      items: sampleCharts(world),
      required: ['name', 'description'],
      create: (draft) => ({ ...draft, container_id: draft.organizational_chart_nodes[0]?.container_id ?? 1 }),
      row: (chart, { user }) => {
        const { id, name, description } = chart;
        const allowView = maySee(world, user, chart);
        const organizational_chart_nodes = formOf(world, chart).organizational_chart_nodes;
        return {
          id,
          name,
          description,
          organizational_chart_nodes,
          allowEdit: world.mayEdit(user, chart.container_id),
          allowView,
        };
      },
    };
    return [collection];
  },
  answers: () => answers,
};
