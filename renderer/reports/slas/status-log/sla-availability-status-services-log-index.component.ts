import { Component, inject, input } from '@angular/core';
import { map } from 'rxjs';
import { listProviders } from '../../../shared/lists';
import { statusLog } from './status-log';
import { StatusLogComponent } from './status-log.component';
import { serviceEntries } from './status-logs';
import { SlaAvailabilityStatusServicesLogService } from './status-logs.service';

@Component({
  selector: 'vtx-sla-availability-status-services-log-index',
  imports: [StatusLogComponent],
  providers: [listProviders],
  template: `<vtx-status-log [log]="log" />`,
})
export class SlaAvailabilityStatusServicesLogIndexComponent {
  readonly id = input.required<string>();
  readonly from = input<string>();
  readonly to = input<string>();
  private readonly service = inject(SlaAvailabilityStatusServicesLogService);
  protected readonly log = statusLog('service', this.from, this.to, (parameters) =>
    this.service.getIndex(this.id(), parameters).pipe(
      map(({ service, slaServiceStatusLog, ...place }) => ({
        ...place,
        object: { ...service, name: service.servicename },
        entries: serviceEntries(slaServiceStatusLog),
      })),
    ),
  );
}
