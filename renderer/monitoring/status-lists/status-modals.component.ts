import { Component, input } from '@angular/core';
import {
  HostAcknowledgeModalComponent,
  HostsAddToHostgroupModalComponent,
  HostsDisableNotificationsModalComponent,
  HostsEnableNotificationsModalComponent,
  HostsMaintenanceModalComponent,
  ServiceAcknowledgeModalComponent,
  ServiceAddToServicegroupModalComponent,
  ServiceMaintenanceModalComponent,
  ServiceResetChecktimeModalComponent,
} from '..';
import { DeleteAllModalComponent, DisableModalComponent } from '../../shared/mass-actions';
import type { StatusActions, StatusRow } from './status-actions';

/** The modals of a status list. The screen provides the services behind deleting and disabling. */
@Component({
  selector: 'vtx-status-modals',
  imports: [
    DeleteAllModalComponent,
    DisableModalComponent,
    HostAcknowledgeModalComponent,
    HostsAddToHostgroupModalComponent,
    HostsDisableNotificationsModalComponent,
    HostsEnableNotificationsModalComponent,
    HostsMaintenanceModalComponent,
    ServiceAcknowledgeModalComponent,
    ServiceAddToServicegroupModalComponent,
    ServiceMaintenanceModalComponent,
    ServiceResetChecktimeModalComponent,
  ],
  template: `
    @let list = actions().list;
    @let commands = actions().commandItems();
    <vtx-delete-all-modal [items]="list.selectedItems()" (completed)="list.onMassActionComplete($event)" />
    <vtx-disable-modal [items]="list.selectedItems()" (completed)="list.onMassActionComplete($event)" />
    @if (actions().kind.name === 'host') {
      <vtx-host-acknowledge-modal [items]="commands" (completed)="list.onMassActionComplete($event)" />
      <vtx-hosts-maintenance-modal [items]="commands" (completed)="list.onMassActionComplete($event)" />
      <vtx-service-reset-checktime-modal [items]="commands" (completed)="list.onMassActionComplete($event)" />
      <vtx-hosts-enable-notifications-modal [items]="commands" (completed)="list.onMassActionComplete($event)" />
      <vtx-hosts-disable-notifications-modal [items]="commands" (completed)="list.onMassActionComplete($event)" />
      <vtx-hosts-add-to-hostgroup-modal [items]="actions().groupItems()" />
    } @else {
      <vtx-service-acknowledge-modal [items]="commands" (completed)="list.onMassActionComplete($event)" />
      <vtx-service-maintenance-modal [items]="commands" (completed)="list.onMassActionComplete($event)" />
      <vtx-service-add-to-servicegroup-modal [items]="actions().groupItems()" />
    }
  `,
})
export class StatusModalsComponent<Row extends StatusRow> {
  readonly actions = input.required<StatusActions<Row>>();
}
