import { Component, inject } from '@angular/core';
import { HostsBrowserModalService, ServiceBrowserModalService } from '../dashboards/details/browser-modal.service';
import { DetailsModalsComponent } from '../dashboards/details/details-modals.component';

/** The details that dashboards and maps open above themselves. */
@Component({
  selector: 'vtx-gallery-details',
  imports: [DetailsModalsComponent],
  template: `
    @for (id of [1, 2, 3, 4, 5, 6, 0, 999999]; track id) {
      <button type="button" class="btn btn-default m-1" (click)="hosts.openHostBrowserModal(id)">Host {{ id }}</button>
      <button type="button" class="btn btn-default m-1" (click)="services.openServiceBrowserModal(id)">
        Service {{ id }}
      </button>
    }
    <vtx-details-modals />
  `,
})
export class DetailsSection {
  protected readonly hosts = inject(HostsBrowserModalService);
  protected readonly services = inject(ServiceBrowserModalService);
}
