import { Component, inject } from '@angular/core';
import { listProviders } from '../../shared/lists';
import { provideDelete } from '../../shared/mass-actions';
import { hostgroupDowntimes } from './downtime-kinds';
import { recurringDowntimeList } from './recurring-downtime-list';
import { RecurringDowntimeListComponent } from './recurring-downtime-list.component';
import { SystemdowntimesService } from './systemdowntimes.service';

@Component({
  selector: 'vtx-systemdowntimes-hostgroup',
  imports: [RecurringDowntimeListComponent],
  providers: [listProviders, provideDelete(SystemdowntimesService)],
  template: `<vtx-recurring-downtime-list [downtimes]="downtimes" />`,
})
export class SystemdowntimesHostgroupComponent {
  protected readonly downtimes = recurringDowntimeList(
    hostgroupDowntimes,
    inject(SystemdowntimesService).getHostgroupSystemdowntimes,
  );
}
