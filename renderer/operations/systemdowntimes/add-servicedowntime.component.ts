import { Component, inject } from '@angular/core';
import { ServicesService } from '../../services/services.service';
import { optionSource } from '../../shared/controls';
import { downtimeForm, DowntimeFormComponent } from './downtime-form.component';
import { serviceDowntimes } from './downtime-kinds';
import { SystemdowntimesService } from './systemdowntimes.service';

@Component({
  selector: 'vtx-add-servicedowntime',
  imports: [DowntimeFormComponent],
  template: `<vtx-downtime-form [kind]="kind" [form]="form" [objects]="objects" />`,
})
export class AddServicedowntimeComponent {
  protected readonly kind = serviceDowntimes;
  protected readonly form = downtimeForm(serviceDowntimes, inject(SystemdowntimesService).createServicedowntime);
  private readonly services = inject(ServicesService);
  protected readonly objects = optionSource({
    load: ({ parameters }) =>
      this.services.loadServicesByString({
        ...parameters,
        'filter[Services.disabled]': 0,
        includeDisabled: false,
      }),
    searchKey: 'filter[servicename]',
    selected: () => this.form.record().object_id,
  });
}
