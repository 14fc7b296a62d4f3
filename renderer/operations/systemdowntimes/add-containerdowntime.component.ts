import { Component, inject } from '@angular/core';
import { ContainersService } from '../../shared/containers/containers.service';
import { optionSource } from '../../shared/controls';
import { downtimeForm, DowntimeFormComponent } from './downtime-form.component';
import { containerDowntimes } from './downtime-kinds';
import { SystemdowntimesService } from './systemdowntimes.service';

@Component({
  selector: 'vtx-add-containerdowntime',
  imports: [DowntimeFormComponent],
  template: `<vtx-downtime-form [kind]="kind" [form]="form" [objects]="objects" />`,
})
export class AddContainerdowntimeComponent {
  protected readonly kind = containerDowntimes;
  protected readonly form = downtimeForm(containerDowntimes, inject(SystemdowntimesService).createContainerdowntime);
  private readonly containers = inject(ContainersService);
  protected readonly objects = optionSource({
    load: () => this.containers.loadContainersByString(),
    selected: () => this.form.record().object_id,
  });
}
