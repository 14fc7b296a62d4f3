import { Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { HostListParams } from '../hosts/hosts.rules';
import { HostsService } from '../hosts/hosts.service';
import * as commands from '../monitoring';
import { hostKind, serviceKind } from '../monitoring/states';
import { serviceIndexListParams } from '../services/services.rules';
import { ServicesService } from '../services/services.service';
import { ModalService } from '../shared/overlays';

const author = 'Gallery';

/** Every command modal, on the first host and service of the server: what is sent here is carried out. */
@Component({
  selector: 'vtx-gallery-commands',
  imports: [
    commands.CommandModalsComponent,
    commands.DowntimeComponent,
    commands.HostsAddToHostgroupModalComponent,
    commands.ServiceAddToServicegroupModalComponent,
  ],
  template: `
    <div class="d-flex flex-wrap gap-2">
      @for (id of sampleIds; track id) {
        <button type="button" class="btn btn-default" (click)="prepared.open(id, [samples[id]!()])">{{ id }}</button>
      }
      <button type="button" class="btn btn-default" (click)="prepared.cancelDowntimes(hostKind, downtimes)">
        cancelHostAllModal
      </button>
      <button type="button" class="btn btn-default" (click)="prepared.cancelDowntimes(serviceKind, downtimes)">
        cancelServiceAllModal
      </button>
      <button type="button" class="btn btn-default" (click)="prepared.deleteAcknowledgements(acknowledgements)">
        deleteAcknowledgements
      </button>
      @for (id of groupIds; track id) {
        <button type="button" class="btn btn-default" (click)="modals.open(id)">{{ id }}</button>
      }
    </div>
    <vtx-downtime-component class="d-block mt-3" [Downtime]="downtime" />
    <vtx-hosts-add-to-hostgroup-modal [items]="members" />
    <vtx-service-add-to-servicegroup-modal [items]="members" />
    <vtx-command-modals [commands]="prepared" />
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
  protected readonly downtimes = [
    { id: 1, displayName: 'web-01' },
    { id: 2, displayName: 'web-02' },
  ];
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
  protected readonly groupIds = ['hostAddToHostgroupModal', 'serviceAddToServicegroupModal'];
  protected readonly hostKind = hostKind;
  protected readonly serviceKind = serviceKind;
  protected readonly acknowledgements = [{ displayName: 'web-01', hostId: 0, serviceId: null }];
}
