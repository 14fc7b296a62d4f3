import { Component, computed, inject, input, output } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { catchError, of } from 'rxjs';
import {
  dataSourcesOf,
  ObjectModalsComponent,
  objectProviders,
  ObjectState,
  serviceSource,
} from '../../monitoring/object-page';
import { ServicesBrowserChartComponent } from '../../services/performance-chart/services-browser-chart-panel';
import { TimezoneService } from '../../shared/time';
import { DetailsModalComponent, DetailsRequest } from './details-modal.component';

/** A service's state, its commands and its chart. */
@Component({
  selector: 'vtx-service-browser-modal',
  imports: [DetailsModalComponent, ObjectModalsComponent, ServicesBrowserChartComponent],
  providers: [objectProviders],
  template: `
    <vtx-details-modal
      modalId="automapServiceDetailsModal"
      heading="Service status details"
      [object]="object"
      [request]="request()"
    >
      <ng-template #more>
        @if (timezone(); as timezone) {
          @if (object.view()?.hasGraph && object.result(); as result) {
            <vtx-services-browser-chart
              [hostUuid]="object.view()!.target.hostUuid"
              [serviceUuid]="object.view()!.target.serviceUuid"
              [availableDataSources]="dataSources()"
              [autoRefreshInterval]="+result.mergedService.check_interval"
              [timezone]="timezone"
            />
          }
        }
      </ng-template>
    </vtx-details-modal>
    <vtx-object-modals (completed)="completed.emit($event)" />
  `,
})
export class ServiceBrowserModalComponent {
  readonly request = input.required<DetailsRequest>();
  readonly completed = output<boolean>();
  protected readonly object = new ObjectState(serviceSource());
  protected readonly dataSources = computed(() => {
    const result = this.object.result();
    return result ? dataSourcesOf(result) : [];
  });
  protected readonly timezone = toSignal(
    inject(TimezoneService)
      .getTimezoneConfiguration()
      .pipe(catchError(() => of(undefined))),
  );
}
