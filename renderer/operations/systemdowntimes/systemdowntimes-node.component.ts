import { Component, inject } from '@angular/core';
import { listProviders } from '../../shared/lists';
import { provideDelete } from '../../shared/mass-actions';
import { containerDowntimes } from './downtime-kinds';
import { recurringDowntimeList } from './recurring-downtime-list';
import { RecurringDowntimeListComponent } from './recurring-downtime-list.component';
import { SystemdowntimesService } from './systemdowntimes.service';

@Component({
  selector: 'vtx-systemdowntimes-node',
  imports: [RecurringDowntimeListComponent],
  providers: [listProviders, provideDelete(SystemdowntimesService)],
  template: `<vtx-recurring-downtime-list [downtimes]="downtimes" />`,
})
export class SystemdowntimesNodeComponent {
  protected readonly downtimes = recurringDowntimeList(
    containerDowntimes,
    inject(SystemdowntimesService).getNodeSystemdowntimes,
  );
}
