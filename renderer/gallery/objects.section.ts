import { Component, inject } from '@angular/core';
import {
  hostSource,
  ObjectModalsComponent,
  objectProviders,
  ObjectState,
  ObjectSummaryComponent,
  serviceSource,
} from '../monitoring/object-page';
import { ModalComponent, ModalService } from '../shared/overlays';

const imports = [ModalComponent, ObjectModalsComponent, ObjectSummaryComponent];
const template = `
  <button type="button" class="btn btn-default" (click)="show(1)">{{ heading }} 1</button>
  <button type="button" class="btn btn-default" (click)="show(999999)">{{ heading }} 999999</button>
  <vtx-modal modalId="details" size="xl" [heading]="heading">
    <ng-template #body><vtx-object-summary [object]="object" /></ng-template>
  </vtx-modal>
  <vtx-object-modals />
`;

@Component({ selector: 'vtx-gallery-host-details', imports, providers: [objectProviders], template })
export class HostDetailsComponent {
  protected readonly heading = 'Host';
  protected readonly object = new ObjectState(hostSource());
  private readonly modals = inject(ModalService);

  protected show(id: number): void {
    this.object.open(id);
    this.modals.open('details');
  }
}

@Component({ selector: 'vtx-gallery-service-details', imports, providers: [objectProviders], template })
export class ServiceDetailsComponent {
  protected readonly heading = 'Service';
  protected readonly object = new ObjectState(serviceSource());
  private readonly modals = inject(ModalService);

  protected show(id: number): void {
    this.object.open(id);
    this.modals.open('details');
  }
}

/** The state of a host and of a service in modals, each with commands of its own: what is sent here is carried out. */
@Component({
  selector: 'vtx-gallery-objects',
  imports: [HostDetailsComponent, ServiceDetailsComponent],
  template: `
    <div class="d-flex flex-wrap gap-2">
      <vtx-gallery-host-details />
      <vtx-gallery-service-details />
    </div>
  `,
})
export class ObjectsSection {}
