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
import type { StatusActions, StatusRow } from './status-actions';

/** The command modals of a status list. */
@Component({
  selector: 'vtx-status-modals',
  imports: [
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
