import { Component, inject } from '@angular/core';
import * as commands from '../monitoring';
import { ModalService } from '../shared/overlays';

const host = { hostUuid: 'c36b8048-93ce-4385-ac19-ab5c90574b77' };

/** Every command modal, on a host that no server knows: what is sent is refused. */
@Component({
  selector: 'vtx-gallery-commands',
  imports: [
    commands.CancelHostdowntimeModalComponent,
    commands.CancelServicedowntimeModalComponent,
    commands.DeleteAcknowledgementsModalComponent,
    commands.DowntimeComponent,
    commands.HostsAddToHostgroupModalComponent,
    commands.ServiceAddToServicegroupModalComponent,
    commands.HostAcknowledgeModalComponent,
    commands.HostsDisableFlapdetectionModalComponent,
    commands.HostsDisableNotificationsModalComponent,
    commands.HostsEnableFlapdetectionModalComponent,
    commands.HostsEnableNotificationsModalComponent,
    commands.HostsMaintenanceModalComponent,
    commands.HostsProcessCheckresultModalComponent,
    commands.HostsSendCustomNotificationModalComponent,
    commands.ServiceAcknowledgeModalComponent,
    commands.ServiceMaintenanceModalComponent,
    commands.ServiceResetChecktimeModalComponent,
    commands.ServicesProcessCheckresultModalComponent,
  ],
  template: `
    <div class="d-flex flex-wrap gap-2">
      @for (id of ids; track id) {
        <button type="button" class="btn btn-default" (click)="modals.open(id)">{{ id }}</button>
      }
    </div>
    <vtx-downtime-component class="d-block mt-3" [Downtime]="downtime" />
    <vtx-cancel-hostdowntime-modal [items]="[{ id: 1 }, { id: 2 }]" />
    <vtx-cancel-servicedowntime-modal [items]="[{ id: 1 }]" />
    <vtx-delete-acknowledgements-modal [items]="[{ displayName: 'web-01', hostId: 0, serviceId: null }]" />
    <vtx-hosts-add-to-hostgroup-modal [items]="members" />
    <vtx-service-add-to-servicegroup-modal [items]="members" />
    <vtx-host-acknowledge-modal [items]="items" />
    <vtx-service-acknowledge-modal [items]="items" />
    <vtx-hosts-maintenance-modal [items]="items" />
    <vtx-service-maintenance-modal [items]="items" />
    <vtx-hosts-disable-flapdetection-modal [items]="items" />
    <vtx-hosts-enable-flapdetection-modal [items]="items" />
    <vtx-hosts-disable-notifications-modal [items]="items" />
    <vtx-hosts-enable-notifications-modal [items]="items" />
    <vtx-hosts-send-custom-notification-modal [items]="items" />
    <vtx-service-reset-checktime-modal [items]="items" />
    <vtx-hosts-process-checkresult-modal [items]="items" />
    <vtx-services-process-checkresult-modal [items]="items" />
  `,
})
export class CommandsSection {
  protected readonly modals = inject(ModalService);
  protected readonly items = [commands.rescheduleHost(host)];
  protected readonly members = [
    { key: 3, value: 'web-01' },
    { key: 7, value: 'web-02' },
  ];
  protected readonly downtime = {
    authorName: 'Ada Lindqvist',
    durationHuman: '2 hours',
    scheduledStartTime: '30.12.2026 08:00',
    actualStartTime: '30.12.2026 08:00',
    scheduledEndTime: '30.12.2026 10:00',
    commentData: 'New disk',
    allowEdit: true,
    isCancellable: true,
  };
  protected readonly ids = [
    'hostAcknowledgeModal',
    'serviceAcknowledgeModal',
    'hostMaintenanceModal',
    'serviceMaintenanceModal',
    'hostDisableFlapdetectionModal',
    'hostEnableFlapdetectionModal',
    'hostDisableNotificationsModal',
    'hostEnableNotificationsModal',
    'hostSendCustomNotificationModal',
    'serviceResetChecktimeModal',
    'hostProcessCheckresultModal',
    'serviceProcessCheckresultModal',
    'cancelHostAllModal',
    'cancelServiceAllModal',
    'deleteAcknowledgements',
    'hostAddToHostgroupModal',
    'serviceAddToServicegroupModal',
  ];
}
