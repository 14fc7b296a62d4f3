import {
  OrganizationalchartUserRoles as Roles,
  type OrganizationalChartNodeRecord,
  type OrganizationalChartRecord,
} from '../../../../renderer/organizational-charts/organizationalcharts.records';
import { containerTypes } from '../../world/configuration';
import type { Container } from '../../world/records';
import type { World } from '../../world/world';

export type StoredChart = OrganizationalChartRecord & { id: number; container_id: number };

const departments: Readonly<Record<string, readonly string[]>> = {
  'Customer service': ['Order desk', 'Complaints', 'Returns'],
  Finance: ['Accounting', 'Payroll', 'Purchasing'],
  Logistics: ['Fleet', 'Customs'],
  People: ['Recruiting', 'Training'],
};

const step = { x: 280, y: 300 };

/** Places a container above those below it, each branch in a column of its own. */
class Draft {
  readonly chart: StoredChart;
  private column = 0;

  constructor(
    private readonly world: World,
    id: number,
    name: string,
    description: string,
    root: Container,
  ) {
    const lists = { organizational_chart_nodes: [], organizational_chart_connections: [] };
    this.chart = { id, name, description, container_id: root.id, ...lists };
    this.place(root, 0);
  }

  private place(container: Container, level: number): OrganizationalChartNodeRecord {
    const { world, chart } = this;
    const node: OrganizationalChartNodeRecord = {
      id: chart.id * 1000 + chart.organizational_chart_nodes.length + 1,
      container_id: container.id,
      containertype_id: container.containertype_id,
      recursive: true,
      x_position: 0,
      y_position: level * step.y,
      users: this.usersOf(container, level),
    };
    chart.organizational_chart_nodes.push(node);
    const children = world.containers
      .filter((other) => other.parent_id === container.id && other.containertype_id <= containerTypes.node)
      .map((child) => this.place(child, level + 1));
    if (level === 1) {
      node.x_position = this.column++ * step.x;
      children.forEach((child, place) => {
        child.x_position = node.x_position;
        child.y_position = (level + 1 + place) * step.y;
      });
    } else if (level === 0 && children.length > 0) {
      node.x_position = (children[0]!.x_position + children.at(-1)!.x_position) / 2;
    }
    for (const child of children) {
      chart.organizational_chart_connections.push({
        id: chart.id * 1000 + chart.organizational_chart_connections.length + 1,
        organizational_chart_output_node_id: node.id,
        organizational_chart_input_node_id: child.id,
      });
    }
    return node;
  }

  private usersOf({ id }: Container, level: number): OrganizationalChartNodeRecord['users'] {
    const users = this.world.users.filter((user) => this.world.mayEdit(user, id));
    const entry = (place: number, user_role: Roles) => {
      const user = users[place % users.length]!;
      return { id: user.id, _joinData: { user_id: user.id, user_role } };
    };
    const roles = level === 0 ? [Roles.REGION_MANAGER, Roles.MANAGER] : [Roles.MANAGER, Roles.USER, Roles.USER];
    return level > 1 ? [] : roles.slice(0, users.length).map((role, place) => entry(id + place, role));
  }
}

/** Offices without any machine of their own: a company has more than its sites. */
function addDepartments(world: World, company: Container): void {
  const add = (name: string, parent: number): number => {
    const id = Math.max(...world.containers.map((container) => container.id)) + 1;
    world.containers.push({ id, name, parent_id: parent, containertype_id: containerTypes.node });
    return id;
  };
  for (const [name, offices] of Object.entries(departments)) {
    const department = add(name, company.id);
    for (const office of offices) add(office, department);
  }
}

export function sampleCharts(world: World): StoredChart[] {
  const [company, customer] = world.containers.filter((one) => one.containertype_id === containerTypes.tenant);
  if (!company || !customer) return [];
  addDepartments(world, company);
  return [
    new Draft(world, 1, 'Locations and their lines', 'Who answers for which site', company).chart,
    new Draft(world, 2, 'Baltic Foods', 'Plants of the customer', customer).chart,
  ];
}
