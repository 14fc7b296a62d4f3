import { Component, inject, output } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { map } from 'rxjs';
import { HostsBrowserModalService, ServiceBrowserModalService } from './browser-modal.service';
import { HostsBrowserModalComponent } from './hosts-browser-modal.component';
import { ServiceBrowserModalComponent } from './service-browser-modal.component';

/** Placed once on a page whose parts open the details of hosts and services. Their code comes with the first click. */
@Component({
  selector: 'vtx-details-modals',
  imports: [HostsBrowserModalComponent, ServiceBrowserModalComponent],
  template: `
    @defer (when host()) {
      <vtx-hosts-browser-modal [request]="host()!" (completed)="completed.emit($event)" />
    }
    @defer (when service()) {
      <vtx-service-browser-modal [request]="service()!" (completed)="completed.emit($event)" />
    }
  `,
})
export class DetailsModalsComponent {
  readonly completed = output<boolean>();
  protected readonly host = toSignal(inject(HostsBrowserModalService).hostId$.pipe(map((id) => ({ id }))));
  protected readonly service = toSignal(inject(ServiceBrowserModalService).serviceId$.pipe(map((id) => ({ id }))));
}
