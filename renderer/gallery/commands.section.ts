import { Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { HostListParams } from '../hosts/hosts.records';
import { HostsService } from '../hosts/hosts.service';
import * as commands from '../monitoring';
import { serviceIndexListParams } from '../services/services.records';
import { ServicesService } from '../services/services.service';
import { ModalService } from '../shared/overlays';

const author = 'Gallery';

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
      @for (id of sampleIds; track id) {
        <button type="button" class="btn btn-default" (click)="prepared.open(id, [samples[id]!()])">{{ id }}</button>
      }
      @for (id of otherIds; track id) {
        <button type="button" class="btn btn-default" (click)="modals.open(id)">{{ id }}</button>
      }
    </div>
    <vtx-downtime-component class="d-block mt-3" [Downtime]="downtime" />
    <vtx-cancel-hostdowntime-modal [items]="[{ id: 1 }, { id: 2 }]" />
    <vtx-cancel-servicedowntime-modal [items]="[{ id: 1 }]" />
    <vtx-delete-acknowledgements-modal [items]="[{ displayName: 'web-01', hostId: 0, serviceId: null }]" />
    <vtx-hosts-add-to-hostgroup-modal [items]="members" />
    <vtx-service-add-to-servicegroup-modal [items]="members" />
    <vtx-host-acknowledge-modal [items]="prepared.items()" />
    <vtx-service-acknowledge-modal [items]="prepared.items()" />
    <vtx-hosts-maintenance-modal [items]="prepared.items()" />
    <vtx-service-maintenance-modal [items]="prepared.items()" />
    <vtx-hosts-disable-flapdetection-modal [items]="prepared.items()" />
    <vtx-hosts-enable-flapdetection-modal [items]="prepared.items()" />
    <vtx-hosts-disable-notifications-modal [items]="prepared.items()" />
    <vtx-hosts-enable-notifications-modal [items]="prepared.items()" />
    <vtx-hosts-send-custom-notification-modal [items]="prepared.items()" />
    <vtx-service-reset-checktime-modal [items]="prepared.items()" />
    <vtx-hosts-process-checkresult-modal [items]="prepared.items()" />
    <vtx-services-process-checkresult-modal [items]="prepared.items()" />
  `,
})
export class CommandsSection {
  protected readonly modals = inject(ModalService);
  private readonly hosts = toSignal(inject(HostsService).getIndex(HostListParams.index(), {}));
  private readonly services = toSignal(inject(ServicesService).getServicesIndexViaPost(serviceIndexListParams(), {}));
  private readonly host = computed(() => ({ hostUuid: this.hosts()?.all_hosts[0]?.Host.uuid ?? '' }));
  private readonly service = computed(() => {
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
  protected readonly prepared = new commands.PreparedCommands();
  protected readonly samples: Record<string, () => commands.ExternalCommand> = {
    hostAcknowledgeModal: () => commands.acknowledgeHost(this.host(), author),
    serviceAcknowledgeModal: () => commands.acknowledgeService(this.service(), author),
    hostMaintenanceModal: () => commands.hostDowntime(this.host(), author),
    serviceMaintenanceModal: () => commands.serviceDowntime(this.service(), author),
    hostDisableFlapdetectionModal: () => commands.hostFlapDetection(this.host(), false),
    hostEnableFlapdetectionModal: () => commands.serviceFlapDetection(this.service(), true),
    hostDisableNotificationsModal: () => commands.hostNotifications(this.host(), false),
    hostEnableNotificationsModal: () => commands.hostNotifications(this.host(), true),
    hostSendCustomNotificationModal: () => commands.customHostNotification(this.host(), author),
    serviceResetChecktimeModal: () => commands.rescheduleService(this.service()),
    hostProcessCheckresultModal: () => commands.hostCheckResult(this.host(), 3),
    serviceProcessCheckresultModal: () => commands.serviceCheckResult(this.service(), 3),
  };
  protected readonly sampleIds = Object.keys(this.samples);
  protected readonly otherIds = [
    'cancelHostAllModal',
    'cancelServiceAllModal',
    'deleteAcknowledgements',
    'hostAddToHostgroupModal',
    'serviceAddToServicegroupModal',
  ];
}
