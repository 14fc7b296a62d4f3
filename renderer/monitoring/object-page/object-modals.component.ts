import { Component, inject, input } from '@angular/core';
import {
  CancelHostdowntimeModalComponent,
  CancelServicedowntimeModalComponent,
  DeleteAcknowledgementsModalComponent,
  HostAcknowledgeModalComponent,
  HostsDisableFlapdetectionModalComponent,
  HostsDisableNotificationsModalComponent,
  HostsEnableFlapdetectionModalComponent,
  HostsEnableNotificationsModalComponent,
  HostsMaintenanceModalComponent,
  HostsProcessCheckresultModalComponent,
  HostsSendCustomNotificationModalComponent,
  ServiceAcknowledgeModalComponent,
  ServiceMaintenanceModalComponent,
  ServiceResetChecktimeModalComponent,
  ServicesProcessCheckresultModalComponent,
} from '..';
import { hostKind, ObjectKind } from '../states';
import { CommandDesk } from './command-desk.service';

/** The modals that the actions of an object's page open. A closed modal costs nothing. */
@Component({
  selector: 'vtx-object-modals',
  imports: [
    CancelHostdowntimeModalComponent,
    CancelServicedowntimeModalComponent,
    DeleteAcknowledgementsModalComponent,
    HostAcknowledgeModalComponent,
    HostsDisableFlapdetectionModalComponent,
    HostsDisableNotificationsModalComponent,
    HostsEnableFlapdetectionModalComponent,
    HostsEnableNotificationsModalComponent,
    HostsMaintenanceModalComponent,
    HostsProcessCheckresultModalComponent,
    HostsSendCustomNotificationModalComponent,
    ServiceAcknowledgeModalComponent,
    ServiceMaintenanceModalComponent,
    ServiceResetChecktimeModalComponent,
    ServicesProcessCheckresultModalComponent,
  ],
  templateUrl: './object-modals.component.html',
})
export class ObjectModalsComponent {
  readonly kind = input.required<ObjectKind>();
  protected readonly desk = inject(CommandDesk);
  protected readonly hostKind = hostKind;
}
