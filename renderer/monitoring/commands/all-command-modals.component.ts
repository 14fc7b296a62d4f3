import { Component, input, output } from '@angular/core';
import {
  CancelHostdowntimeModalComponent,
  CancelServicedowntimeModalComponent,
  DeleteAcknowledgementsModalComponent,
} from '../withdraw-modal/withdraw-modals.component';
import * as modals from './command-modals.component';
import type { PreparedCommands } from './prepared-commands';

/** Every modal that commands hosts or services, for screens and modals that offer several. A closed one costs nothing. */
@Component({
  selector: 'vtx-command-modals',
  imports: [
    CancelHostdowntimeModalComponent,
    CancelServicedowntimeModalComponent,
    DeleteAcknowledgementsModalComponent,
    modals.HostAcknowledgeModalComponent,
    modals.HostsDisableFlapdetectionModalComponent,
    modals.HostsDisableNotificationsModalComponent,
    modals.HostsEnableFlapdetectionModalComponent,
    modals.HostsEnableNotificationsModalComponent,
    modals.HostsMaintenanceModalComponent,
    modals.HostsProcessCheckresultModalComponent,
    modals.HostsSendCustomNotificationModalComponent,
    modals.ServiceAcknowledgeModalComponent,
    modals.ServiceMaintenanceModalComponent,
    modals.ServiceResetChecktimeModalComponent,
    modals.ServicesProcessCheckresultModalComponent,
  ],
  template: `
    @let items = commands().items();
    <vtx-host-acknowledge-modal [items]="items" (completed)="completed.emit($event)" />
    <vtx-hosts-disable-flapdetection-modal [items]="items" (completed)="completed.emit($event)" />
    <vtx-hosts-disable-notifications-modal [items]="items" (completed)="completed.emit($event)" />
    <vtx-hosts-enable-flapdetection-modal [items]="items" (completed)="completed.emit($event)" />
    <vtx-hosts-enable-notifications-modal [items]="items" (completed)="completed.emit($event)" />
    <vtx-hosts-maintenance-modal [items]="items" (completed)="completed.emit($event)" />
    <vtx-hosts-process-checkresult-modal [items]="items" (completed)="completed.emit($event)" />
    <vtx-hosts-send-custom-notification-modal [items]="items" (completed)="completed.emit($event)" />
    <vtx-service-acknowledge-modal [items]="items" (completed)="completed.emit($event)" />
    <vtx-service-maintenance-modal [items]="items" (completed)="completed.emit($event)" />
    <vtx-service-reset-checktime-modal [items]="items" (completed)="completed.emit($event)" />
    <vtx-services-process-checkresult-modal [items]="items" (completed)="completed.emit($event)" />
    <vtx-cancel-hostdowntime-modal [items]="commands().downtimes()" (completed)="completed.emit($event)" />
    <vtx-cancel-servicedowntime-modal [items]="commands().downtimes()" (completed)="completed.emit($event)" />
    <vtx-delete-acknowledgements-modal [items]="commands().acknowledgements()" (completed)="completed.emit($event)" />
  `,
})
export class CommandModalsComponent {
  readonly commands = input.required<PreparedCommands>();
  /** When the core has had its time; false when something could not be taken back. */
  readonly completed = output<boolean>();
}
