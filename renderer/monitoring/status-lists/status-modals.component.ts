import { Component, input } from '@angular/core';
import { CommandModalsComponent, HostsAddToHostgroupModalComponent, ServiceAddToServicegroupModalComponent } from '..';
import type { StatusActions, StatusRow } from './status-actions';

/** The command modals of a status list. */
@Component({
  selector: 'vtx-status-modals',
  imports: [CommandModalsComponent, HostsAddToHostgroupModalComponent, ServiceAddToServicegroupModalComponent],
  template: `
    <vtx-command-modals [commands]="actions().commands" (completed)="actions().list.onMassActionComplete()" />
    @if (actions().kind.name === 'host') {
      <vtx-hosts-add-to-hostgroup-modal [items]="actions().groupItems()" />
    } @else {
      <vtx-service-add-to-servicegroup-modal [items]="actions().groupItems()" />
    }
  `,
})
export class StatusModalsComponent<Row extends StatusRow> {
  readonly actions = input.required<StatusActions<Row>>();
}
