import { Component, input, output } from '@angular/core';
import { CommandModalComponent } from './command-modal/command-modal.component';
import * as modals from './command-modals';
import type { ExternalCommand } from './external-command';
import { maintenanceForm } from './maintenance-form';

// The command modals by the names that screens place them with. Each is opened by its id (`modalId` of its data).

const imports = [CommandModalComponent];
const template = `<vtx-command-modal [modal]="modal" [items]="items()" (completed)="completed.emit($event)" />`;
const maintenanceTemplate = `
  <vtx-command-modal
    [modal]="modal"
    [items]="items()"
    [load]="form.load"
    [validate]="form.validate"
    (completed)="completed.emit($event)"
  />
`;

@Component({ selector: 'vtx-host-acknowledge-modal', imports, template })
export class HostAcknowledgeModalComponent {
  readonly items = input<readonly ExternalCommand[]>([]);
  readonly completed = output<boolean>();
  protected readonly modal = modals.acknowledgeHostModal;
}

@Component({ selector: 'vtx-service-acknowledge-modal', imports, template })
export class ServiceAcknowledgeModalComponent {
  readonly items = input<readonly ExternalCommand[]>([]);
  readonly completed = output<boolean>();
  protected readonly modal = modals.acknowledgeServiceModal;
}

@Component({ selector: 'vtx-hosts-disable-flapdetection-modal', imports, template })
export class HostsDisableFlapdetectionModalComponent {
  readonly items = input<readonly ExternalCommand[]>([]);
  readonly completed = output<boolean>();
  protected readonly modal = modals.disableFlapDetectionModal;
}

@Component({ selector: 'vtx-hosts-enable-flapdetection-modal', imports, template })
export class HostsEnableFlapdetectionModalComponent {
  readonly items = input<readonly ExternalCommand[]>([]);
  readonly completed = output<boolean>();
  protected readonly modal = modals.enableFlapDetectionModal;
}

@Component({ selector: 'vtx-hosts-disable-notifications-modal', imports, template })
export class HostsDisableNotificationsModalComponent {
  readonly items = input<readonly ExternalCommand[]>([]);
  readonly completed = output<boolean>();
  protected readonly modal = modals.disableNotificationsModal;
}

@Component({ selector: 'vtx-hosts-enable-notifications-modal', imports, template })
export class HostsEnableNotificationsModalComponent {
  readonly items = input<readonly ExternalCommand[]>([]);
  readonly completed = output<boolean>();
  protected readonly modal = modals.enableNotificationsModal;
}

@Component({ selector: 'vtx-hosts-send-custom-notification-modal', imports, template })
export class HostsSendCustomNotificationModalComponent {
  readonly items = input<readonly ExternalCommand[]>([]);
  readonly completed = output<boolean>();
  protected readonly modal = modals.customNotificationModal;
}

@Component({ selector: 'vtx-service-reset-checktime-modal', imports, template })
export class ServiceResetChecktimeModalComponent {
  readonly items = input<readonly ExternalCommand[]>([]);
  readonly completed = output<boolean>();
  protected readonly modal = modals.resetCheckTimeModal;
}

@Component({ selector: 'vtx-hosts-process-checkresult-modal', imports, template })
export class HostsProcessCheckresultModalComponent {
  readonly items = input<readonly ExternalCommand[]>([]);
  readonly completed = output<boolean>();
  protected readonly modal = modals.hostCheckResultModal;
}

@Component({ selector: 'vtx-services-process-checkresult-modal', imports, template })
export class ServicesProcessCheckresultModalComponent {
  readonly items = input<readonly ExternalCommand[]>([]);
  readonly completed = output<boolean>();
  protected readonly modal = modals.serviceCheckResultModal;
}

@Component({ selector: 'vtx-hosts-maintenance-modal', imports, template: maintenanceTemplate })
export class HostsMaintenanceModalComponent {
  readonly items = input<readonly ExternalCommand[]>([]);
  readonly completed = output<boolean>();
  protected readonly modal = modals.hostMaintenanceModal;
  protected readonly form = maintenanceForm({ translateComment: false });
}

@Component({ selector: 'vtx-service-maintenance-modal', imports, template: maintenanceTemplate })
export class ServiceMaintenanceModalComponent {
  readonly items = input<readonly ExternalCommand[]>([]);
  readonly completed = output<boolean>();
  protected readonly modal = modals.serviceMaintenanceModal;
  protected readonly form = maintenanceForm({ translateComment: true });
}
