import { Component, input } from '@angular/core';
import { hostKind, serviceKind } from '../../monitoring/states';
import { ServicenowIncidentComponent } from './incident.component';

@Component({
  selector: 'vtx-servicenow-host-browser-tab',
  imports: [ServicenowIncidentComponent],
  template: `
    <vtx-servicenow-incident
      [kind]="kind"
      [uuid]="hostUuid()"
      [allowEdit]="allowEdit()"
      [lastUpdated]="lastUpdated()"
    />
  `,
})
export class ServicenowHostBrowserTabComponent {
  readonly hostUuid = input('');
  readonly allowEdit = input(false);
  readonly lastUpdated = input<Date>();
  protected readonly kind = hostKind;
}

@Component({
  selector: 'vtx-servicenow-service-browser-tab',
  imports: [ServicenowIncidentComponent],
  template: `
    <vtx-servicenow-incident
      [kind]="kind"
      [uuid]="serviceUuid()"
      [allowEdit]="allowEdit()"
      [lastUpdated]="lastUpdated()"
    />
  `,
})
export class ServicenowServiceBrowserTabComponent {
  readonly serviceUuid = input('');
  readonly allowEdit = input(false);
  readonly lastUpdated = input<Date>();
  protected readonly kind = serviceKind;
}
