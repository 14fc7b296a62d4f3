import { Injectable } from '@angular/core';
import { Subject } from 'rxjs';

/** Shows a host's state and what can be done about it above the dashboard. */
@Injectable({ providedIn: 'root' })
export class HostsBrowserModalService {
  private readonly hostIds = new Subject<number>();
  readonly hostId$ = this.hostIds.asObservable();

  openHostBrowserModal(hostId: number): void {
    this.hostIds.next(hostId);
  }
}

/** The same for a service. */
@Injectable({ providedIn: 'root' })
export class ServiceBrowserModalService {
  private readonly serviceIds = new Subject<number>();
  readonly serviceId$ = this.serviceIds.asObservable();

  openServiceBrowserModal(serviceId: number): void {
    this.serviceIds.next(serviceId);
  }
}
