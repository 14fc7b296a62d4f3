import { Component, input, output } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import type { ContainerMood } from '../../browsers/container-states.rules';
import type { DrawnBox } from '../../shared/flow';
import { OcCardComponent } from '../card/oc-card.component';
import type { OrganizationalChartNodeRecord } from '../organizationalcharts.records';

export interface ShownNode extends DrawnBox {
  readonly node: OrganizationalChartNodeRecord;
}

/** A card of the viewer: its figures lead to what they count. */
@Component({
  selector: 'vtx-oc-node-viewer',
  imports: [OcCardComponent, TranslocoPipe],
  template: `
    @let record = node().node;
    <vtx-oc-card
      [extended]="true"
      [linked]="true"
      [node]="record"
      [name]="record.container_id > 0 ? (record.container?.name ?? '') : ('No container' | transloco)"
      [path]="record.container?.path ?? ''"
      [counted]="record.container_id > 0"
      [occasion]="occasion()"
      (mood)="mood.emit($event)"
    >
      <button
        type="button"
        class="btn btn-sm btn-ghost f-drag-blocker"
        [title]="'Details' | transloco"
        [attr.aria-label]="'Details' | transloco"
        (click)="onViewNodeDetails.emit(node())"
      >
        <i class="fa-solid fa-circle-info" aria-hidden="true"></i>
      </button>
    </vtx-oc-card>
  `,
})
export class OcNodeViewerComponent {
  readonly node = input.required<ShownNode>();
  /** The states are asked for again whenever this is another one. */
  readonly occasion = input<unknown>();
  readonly mood = output<ContainerMood>();
  readonly onViewNodeDetails = output<ShownNode>();
}
