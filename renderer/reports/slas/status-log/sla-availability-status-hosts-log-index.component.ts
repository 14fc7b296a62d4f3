import { Component, inject, input } from '@angular/core';
import { map } from 'rxjs';
import { listProviders } from '../../../shared/lists';
import { statusLog } from './status-log';
import { StatusLogComponent } from './status-log.component';
import { hostEntries } from './status-logs';
import { SlaAvailabilityStatusHostsLogService } from './status-logs.service';

@Component({
  selector: 'vtx-sla-availability-status-hosts-log-index',
  imports: [StatusLogComponent],
  providers: [listProviders],
  template: `<vtx-status-log [log]="log" />`,
})
export class SlaAvailabilityStatusHostsLogIndexComponent {
  readonly id = input.required<string>();
  readonly from = input<string>();
  readonly to = input<string>();
  private readonly service = inject(SlaAvailabilityStatusHostsLogService);
  protected readonly log = statusLog('host', this.from, this.to, (parameters) =>
    this.service.getIndex(this.id(), parameters).pipe(
      map(({ host, slaHostStatusLog, ...place }) => ({
        ...place,
        object: host,
        entries: hostEntries(slaHostStatusLog),
      })),
    ),
  );
}
