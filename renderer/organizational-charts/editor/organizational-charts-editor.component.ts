import { Component, computed, inject, input, model, output, viewChild } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { DiagramComponent, diagramImports, Point } from '../../shared/flow';
import { messagesAt } from '../../shared/forms';
import { Loaded, LoadedNoticeComponent } from '../../shared/loaders';
import type { ContainerTypesEnum } from '../../shared/records';
import type { FieldErrors } from '../../shared/requests';
import type {
  ChartId,
  OrganizationalChartConnectionRecord,
  OrganizationalChartNodeRecord as ChartNode,
} from '../organizationalcharts.records';
import { kindOfNode } from '../organizationalcharts.rules';
import { OrganizationalChartsService } from '../organizationalcharts.service';
import {
  nextPlace,
  withMovedLine,
  withNewLine,
  withNewNode,
  withoutNode,
  withPlaces,
  withSubordinates,
} from './change-chart';
import { OcNodeModalComponent } from './node-modal.component';
import { NodesPaletteComponent } from './nodes-palette.component';
import { NodeEntry, OcNodeComponent } from './oc-node.component';

/** Draws a chart by hand. It saves nothing: each change is reported at once. */
@Component({
  selector: 'vtx-organizational-charts-editor',
  imports: [
    diagramImports,
    LoadedNoticeComponent,
    NodesPaletteComponent,
    OcNodeComponent,
    OcNodeModalComponent,
    TranslocoPipe,
  ],
  templateUrl: './organizational-charts-editor.component.html',
  styleUrl: './organizational-charts-editor.component.scss',
})
export class OrganizationalChartsEditorComponent {
  readonly nodeTree = model.required<ChartNode[]>();
  readonly connections = model.required<OrganizationalChartConnectionRecord[]>();
  /** What the server refused, by the node's id: so it stays with its node whatever else is removed. */
  readonly nodeErrors = input<FieldErrors>({});
  readonly nodeRemoved = output<ChartId>();
  private readonly service = inject(OrganizationalChartsService);
  private readonly diagram = viewChild.required(DiagramComponent);
  private readonly modal = viewChild.required(OcNodeModalComponent);
  protected readonly containers = new Loaded({ load: () => this.service.loadContainers() });
  protected readonly entries = computed(() => this.nodeTree().map((node) => this.entryOf(node)));
  protected readonly lines = computed(() =>
    this.connections().map((line) => ({
      id: String(line.id),
      source: String(line.organizational_chart_output_node_id),
      target: String(line.organizational_chart_input_node_id),
    })),
  );
  protected readonly refused = computed(() =>
    this.nodeTree().flatMap((node) => {
      const messages = messagesBelow(this.nodeErrors()[String(node.id)]);
      return messages.length > 0 ? [{ node, messages, kind: kindOfNode(node).label }] : [];
    }),
  );

  constructor() {
    this.containers.load();
  }

  private entryOf(node: ChartNode): NodeEntry {
    const id = String(node.id);
    const position = { x: Number(node.x_position), y: Number(node.y_position) };
    return { id, position, node, look: this.nodeErrors()[id] ? 'refused' : '' };
  }

  private get drawing() {
    return { nodes: this.nodeTree(), lines: this.connections() };
  }

  protected onNodeAdded(type: ContainerTypesEnum, position: Point): void {
    this.nodeTree.set(withNewNode(this.nodeTree(), type, position));
  }

  protected addInMiddle(type: ContainerTypesEnum): void {
    const places = this.entries().map(({ position }) => position);
    this.onNodeAdded(type, nextPlace(this.diagram().centre(), places));
    this.diagram().reveal(String(this.nodeTree().at(-1)!.id));
  }

  protected onNodesMoved(moved: readonly { id: string; position: Point }[]): void {
    this.nodeTree.set(withPlaces(this.nodeTree(), moved));
  }

  protected onConnectionAdded({ source, target }: { source: string; target: string }): void {
    this.connections.set(withNewLine(this.drawing, source, target));
  }

  protected onReassignConnection(line: { id: string; source: string; target: string }): void {
    this.connections.set(withMovedLine(this.drawing, line.id, line.source, line.target));
  }

  protected onSubordinatesChosen({ node, subordinates }: { node: ChartId; subordinates: readonly string[] }): void {
    this.connections.set(withSubordinates(this.drawing, node, subordinates));
  }

  protected onRemoveConnection(...ids: readonly ChartId[]): void {
    const gone = new Set(ids.map(String));
    this.connections.update((lines) => lines.filter(({ id }) => !gone.has(String(id))));
  }

  protected onEditNode(id: string): void {
    const node = this.nodeTree().find((one) => String(one.id) === id);
    if (node) this.modal().open(node, this.drawing);
  }

  protected updateNodeInTree(changed: ChartNode): void {
    this.nodeTree.update((nodes) => nodes.map((node) => (node.id === changed.id ? changed : node)));
  }

  protected removeNodeInTree({ id }: ChartNode): void {
    const { nodes, lines } = withoutNode(this.drawing, id);
    this.connections.set(lines);
    this.nodeTree.set(nodes);
    this.nodeRemoved.emit(id);
  }

  protected show({ id }: ChartNode): void {
    this.diagram().show(String(id));
  }

  protected nameOf({ container, container_id }: ChartNode): string {
    const option = Object.values(this.containers.value() ?? {})
      .flat()
      .find(({ key }) => key === container_id);
    return option?.value ?? (container?.id === container_id ? container.name : '');
  }
}

/** Every message about a node, whatever field it is for. */
function messagesBelow(errors: FieldErrors | string | undefined): string[] {
  if (errors === undefined) return [];
  if (typeof errors === 'string') return errors === '' ? [] : [errors];
  return Object.keys(errors).flatMap((field) => {
    const messages = messagesAt(errors, field);
    return messages.length > 0 ? messages : messagesBelow(errors[field]);
  });
}
