import { Component, inject } from '@angular/core';
import { HostsService } from '../../hosts/hosts.service';
import { optionSource } from '../../shared/controls';
import { downtimeForm, DowntimeFormComponent } from './downtime-form.component';
import { hostDowntimes } from './downtime-kinds';
import { SystemdowntimesService } from './systemdowntimes.service';

@Component({
  selector: 'vtx-add-hostdowntime',
  imports: [DowntimeFormComponent],
  template: `<vtx-downtime-form [kind]="kind" [form]="form" [objects]="objects" />`,
})
export class AddHostdowntimeComponent {
  protected readonly kind = hostDowntimes;
  protected readonly form = downtimeForm(hostDowntimes, inject(SystemdowntimesService).createHostdowntime);
  private readonly hosts = inject(HostsService);
  protected readonly objects = optionSource({
    load: ({ parameters }) => this.hosts.loadHostsByString({ ...parameters, includeDisabled: false }, true),
    searchKey: 'filter[Hosts.name]',
    selected: () => this.form.record().object_id,
  });
}
