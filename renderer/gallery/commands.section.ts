import { Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { HostListParams } from '../hosts/hosts.records';
import { HostsService } from '../hosts/hosts.service';
import * as commands from '../monitoring';
import { serviceIndexListParams } from '../services/services.records';
import { ServicesService } from '../services/services.service';
import { ModalService } from '../shared/overlays';

/** Every command modal, on the first host and service of the server: what is sent here is carried out. */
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
    <vtx-host-acknowledge-modal [items]="[commands.acknowledgeHost(host(), author)]" />
    <vtx-service-acknowledge-modal [items]="[commands.acknowledgeService(service(), author)]" />
    <vtx-hosts-maintenance-modal [items]="[commands.hostDowntime(host(), author)]" />
    <vtx-service-maintenance-modal [items]="[commands.serviceDowntime(service(), author)]" />
    <vtx-hosts-disable-flapdetection-modal [items]="[commands.hostFlapDetection(host(), false)]" />
    <vtx-hosts-enable-flapdetection-modal [items]="[commands.serviceFlapDetection(service(), true)]" />
    <vtx-hosts-disable-notifications-modal [items]="[commands.hostNotifications(host(), false)]" />
    <vtx-hosts-enable-notifications-modal [items]="[commands.hostNotifications(host(), true)]" />
    <vtx-hosts-send-custom-notification-modal [items]="[commands.customHostNotification(host(), author)]" />
    <vtx-service-reset-checktime-modal [items]="[commands.rescheduleService(service())]" />
    <vtx-hosts-process-checkresult-modal [items]="[commands.hostCheckResult(host(), 3)]" />
    <vtx-services-process-checkresult-modal [items]="[commands.serviceCheckResult(service(), 3)]" />
  `,
})
export class CommandsSection {
  protected readonly modals = inject(ModalService);
  protected readonly commands = commands;
  protected readonly author = 'Gallery';
  private readonly hosts = toSignal(inject(HostsService).getIndex(HostListParams.index(), {}));
  private readonly services = toSignal(inject(ServicesService).getServicesIndexViaPost(serviceIndexListParams(), {}));
  protected readonly host = computed(() => ({ hostUuid: this.hosts()?.all_hosts[0]?.Host.uuid ?? '' }));
  protected readonly service = computed(() => {
    const row = this.services()?.all_services[0];
    return { hostUuid: row?.Host.uuid ?? '', serviceUuid: row?.Service.uuid ?? '' };
  });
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
