import { Graph, layout } from '@dagrejs/dagre';
import { marker } from '../../shared/translation/marker';
import type { DependencyConnection, DependencyNode, DependencyTree, HostNode } from './hostdependencies-tree.service';

export const isHostNode = (node: HostNode | DependencyNode): node is HostNode => node.type === 'host';

/**
 * Cards have these sizes, so that the places can be found before anything is drawn. A rule has room for all its criteria
 * side by side; where a language needs more, its card grows into the gap.
 */
export const cardSizes = { host: { width: 210, height: 130 }, dependency: { width: 320, height: 126 } } as const;

export interface Criterion {
  label: string;
  class: string;
}

const criteria = [
  { name: 'fail_on_up', label: marker('Up'), class: 'bg-success' },
  { name: 'fail_on_down', label: marker('Down'), class: 'bg-danger' },
  { name: 'fail_on_unreachable', label: marker('Unreachable'), class: 'bg-secondary' },
  { name: 'fail_on_pending', label: marker('Pending'), class: 'bg-primary' },
  { name: 'none', label: marker('None'), class: 'bg-primary' },
] as const;

export const criteriaOf = (node: DependencyNode, kind: 'execution' | 'notification'): readonly Criterion[] =>
  criteria.filter(({ name }) => node[`${kind}_${name}`]);

interface Placed<Node> {
  node: Node;
  position: { x: number; y: number };
  /** Ports by their ids: one for each arrow that ends or starts here. */
  inputs: readonly string[];
  outputs: readonly string[];
}

export interface TreeDrawing {
  hosts: readonly Placed<HostNode>[];
  dependencies: readonly Placed<DependencyNode>[];
  arrows: readonly (DependencyConnection & { output: string; input: string; class: string })[];
}

const outputOf = ({ id }: DependencyConnection): string => `${id}_output`;
const inputOf = ({ id }: DependencyConnection): string => `${id}_input`;

/** Places the cards in layers from left to right, and lets each arrow show the state of the host that it starts from. */
export function drawingOf({ nodes, connections }: DependencyTree): TreeDrawing {
  const hostStatusMap = new Map(nodes.filter(isHostNode).map(({ id, Hoststatus }) => [id, Hoststatus?.humanState]));
  const graph = new Graph({ multigraph: true });
  graph.setGraph({ rankdir: 'LR', nodesep: 40, ranksep: 160, ranker: 'network-simplex' });
  graph.setDefaultEdgeLabel(() => ({}));
  const known = new Set(nodes.map(({ id }) => id));
  const sizeOf = (node: HostNode | DependencyNode) => cardSizes[isHostNode(node) ? 'host' : 'dependency'];
  for (const node of nodes) graph.setNode(node.id, { ...sizeOf(node) });
  const arrows = connections.filter(({ source, target }) => known.has(source) && known.has(target));
  for (const { id, source, target } of arrows) graph.setEdge(source, target, {}, id);
  layout(graph);

  const place = <Node extends HostNode | DependencyNode>(node: Node): Placed<Node> => {
    const { x, y } = graph.node(node.id) as { x: number; y: number };
    const { width, height } = sizeOf(node);
    return {
      node,
      position: { x: x - width / 2, y: y - height / 2 },
      inputs: arrows.filter(({ target }) => target === node.id).map(inputOf),
      outputs: arrows.filter(({ source }) => source === node.id).map(outputOf),
    };
  };
  return {
    hosts: nodes.filter(isHostNode).map(place),
    dependencies: nodes.filter((node): node is DependencyNode => !isHostNode(node)).map(place),
    arrows: arrows.map((arrow) => ({
      ...arrow,
      output: outputOf(arrow),
      input: inputOf(arrow),
      class: `status-${hostStatusMap.get(arrow.source) ?? hostStatusMap.get(arrow.target) ?? 'null'}`,
    })),
  };
}
