import { Component } from '@angular/core';
import { hostKind } from '../../monitoring/states';
import { listProviders } from '../../shared/lists';
import { downtimeList } from './downtime-list';
import { DowntimeListComponent } from './downtime-list.component';

@Component({
  selector: 'vtx-downtimes-host-list',
  imports: [DowntimeListComponent],
  providers: [listProviders],
  template: `<vtx-downtime-list [downtimes]="downtimes" />`,
})
export class DowntimesHostListComponent {
  protected readonly downtimes = downtimeList(hostKind);
}
