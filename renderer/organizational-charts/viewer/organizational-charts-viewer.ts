import { Component, computed, inject, input, model, signal } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import type { ContainerMood } from '../../browsers/container-states.rules';
import { diagramImports, DrawnLine } from '../../shared/flow';
import { ModalComponent, ModalService } from '../../shared/overlays';
import type {
  OrganizationalChartConnectionRecord,
  OrganizationalChartNodeRecord,
} from '../organizationalcharts.records';
import { kindOfNode, nameOfUser, userRoles, usersIn } from '../organizationalcharts.rules';
import { OcNodeViewerComponent, ShownNode } from './oc-node-viewer.component';

/** A chart to be read, on a page or small on a dashboard: where something is wrong, cards and lines are red. */
@Component({
  selector: 'vtx-organizational-charts-viewer',
  imports: [diagramImports, ModalComponent, OcNodeViewerComponent, TranslocoPipe],
  providers: [ModalService],
  templateUrl: './organizational-charts-viewer.html',
  styleUrl: './organizational-charts-viewer.scss',
  host: { '[class.fits]': 'disable100VH()' },
})
export class OrganizationalChartsViewerComponent {
  /** Another list is drawn afresh, with new states. */
  readonly nodeTree = model.required<OrganizationalChartNodeRecord[]>();
  readonly connections = model.required<OrganizationalChartConnectionRecord[]>();
  readonly selectedContainerId = input(0);
  /** It fits into its place instead of filling the window. */
  readonly disable100VH = input(false);
  private readonly modals = inject(ModalService);
  private readonly moods = signal<Readonly<Record<string, ContainerMood>>>({});
  protected readonly nodes = computed(() =>
    this.nodeTree().map((node): ShownNode => {
      const id = String(node.id);
      const position = { x: Number(node.x_position), y: Number(node.y_position) };
      return { id, position, node, look: `mood-${this.moods()[id] ?? 'none'}` };
    }),
  );
  protected readonly lines = computed(() => {
    const lines = this.connections().map((line) => {
      const target = String(line.organizational_chart_input_node_id);
      const source = String(line.organizational_chart_output_node_id);
      return { id: String(line.id), source, target, look: `mood-${this.moods()[target] ?? 'none'}` };
    });
    // Lines share their first part: the red one lies on top
    const isCritical = ({ look }: DrawnLine): boolean => look === 'mood-critical';
    return [...lines.filter((line) => !isCritical(line)), ...lines.filter(isCritical)];
  });
  protected readonly selected = computed(() => {
    const id = this.selectedContainerId();
    const node = id > 0 ? this.nodeTree().find(({ container_id }) => container_id === id) : undefined;
    return node && String(node.id);
  });
  protected readonly currentNodeForModal = signal<OrganizationalChartNodeRecord | undefined>(undefined);
  protected readonly roles = computed(() =>
    userRoles.map(({ role, label }) => ({ label, users: usersIn(role, this.currentNodeForModal()?.users ?? []) })),
  );
  protected readonly kindOf = kindOfNode;
  protected readonly nameOf = nameOfUser;

  protected take(id: string, mood: ContainerMood): void {
    this.moods.update((moods) => ({ ...moods, [id]: mood }));
  }

  protected onViewNodeDetails({ node }: ShownNode): void {
    this.currentNodeForModal.set(node);
    this.modals.open('ocNodeDetailsModal');
  }
}
