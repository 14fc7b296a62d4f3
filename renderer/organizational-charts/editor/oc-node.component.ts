import { Component, computed, input, output } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import type { DrawnBox } from '../../shared/flow';
import { marker } from '../../shared/translation/marker';
import { OcCardComponent } from '../card/oc-card.component';
import type {
  ChartContainers,
  ChartId,
  OrganizationalChartConnectionRecord,
  OrganizationalChartNodeRecord,
} from '../organizationalcharts.records';
import { linesFrom } from './change-chart';

export interface NodeEntry extends DrawnBox {
  readonly node: OrganizationalChartNodeRecord;
}

/** A card of the editor: it shows its container and reports what the user wants to change. */
@Component({
  selector: 'vtx-oc-node',
  imports: [OcCardComponent, TranslocoPipe],
  template: `
    <vtx-oc-card
      [node]="entry().node"
      [name]="containerName() ?? (pleaseSelect | transloco)"
      [path]="containerPath()"
      [counted]="isListed()"
    >
      <button type="button" class="btn btn-sm btn-default f-drag-blocker" (click)="editNode.emit(entry().id)">
        <i class="fa-solid fa-pen" aria-hidden="true"></i> {{ 'Edit' | transloco }}
      </button>
      @if (lines().length > 0) {
        <button
          cardFoot
          type="button"
          class="btn btn-sm btn-ghost cut f-drag-blocker"
          [title]="'Remove the lines that start here' | transloco"
          [attr.aria-label]="'Remove the lines that start here' | transloco"
          (click)="removeLines()"
        >
          <i class="fa-regular fa-rectangle-xmark text-danger" aria-hidden="true"></i>
        </button>
      }
    </vtx-oc-card>
  `,
  styles: `
    .cut {
      inset-block-end: 2px;
      inset-inline-start: calc(50% + 10px);
      padding: 0 var(--vtx-space-1);
      position: absolute;
    }
  `,
})
export class OcNodeComponent {
  readonly entry = input.required<NodeEntry>({ alias: 'node' });
  readonly containers = input<ChartContainers>();
  readonly connectionsInput = input.required<readonly OrganizationalChartConnectionRecord[]>();
  readonly editNode = output<string>();
  readonly deleteConnection = output<ChartId>();
  protected readonly pleaseSelect = marker('Please select');
  private readonly listed = computed(() => {
    const id = this.entry().node.container_id;
    return id > 0
      ? Object.values(this.containers() ?? {})
          .flat()
          .find(({ key }) => key === id)
      : undefined;
  });
  protected readonly isListed = computed(() => this.listed() !== undefined);
  /** As the server joined it to the stored node: the user may have chosen another one since. */
  private readonly joined = computed(() => {
    const { container, container_id } = this.entry().node;
    return container?.id === container_id ? container : undefined;
  });
  protected readonly containerName = computed(() => this.listed()?.value ?? this.joined()?.name);
  protected readonly containerPath = computed(() => this.listed()?.path ?? this.joined()?.path ?? '');
  protected readonly lines = computed(() => linesFrom(this.entry().id, this.connectionsInput()));

  protected removeLines(): void {
    for (const { id } of this.lines()) this.deleteConnection.emit(id);
  }
}
