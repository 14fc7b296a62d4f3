import { Component, inject } from '@angular/core';
import { HostgroupsService } from '../../objects/hostgroups/hostgroups.service';
import { optionSource } from '../../shared/controls';
import { downtimeForm, DowntimeFormComponent } from './downtime-form.component';
import { hostgroupDowntimes } from './downtime-kinds';
import { SystemdowntimesService } from './systemdowntimes.service';

@Component({
  selector: 'vtx-add-hostgroupdowntime',
  imports: [DowntimeFormComponent],
  template: `<vtx-downtime-form [kind]="kind" [form]="form" [objects]="objects" />`,
})
export class AddHostgroupdowntimeComponent {
  protected readonly kind = hostgroupDowntimes;
  protected readonly form = downtimeForm(hostgroupDowntimes, inject(SystemdowntimesService).createHostgroupdowntime);
  private readonly hostgroups = inject(HostgroupsService);
  protected readonly objects = optionSource({
    load: ({ parameters }) => this.hostgroups.loadHostgroupsByString(parameters),
    searchKey: 'filter[Containers.name]',
    selected: () => this.form.record().object_id,
  });
}
