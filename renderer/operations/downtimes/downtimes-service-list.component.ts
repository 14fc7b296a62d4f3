import { Component } from '@angular/core';
import { serviceKind } from '../../monitoring/states';
import { listProviders } from '../../shared/lists';
import { downtimeList } from './downtime-list';
import { DowntimeListComponent } from './downtime-list.component';

@Component({
  selector: 'vtx-downtimes-service-list',
  imports: [DowntimeListComponent],
  providers: [listProviders],
  template: `<vtx-downtime-list [downtimes]="downtimes" />`,
})
export class DowntimesServiceListComponent {
  protected readonly downtimes = downtimeList(serviceKind);
}
