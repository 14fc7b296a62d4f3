import { Component, inject } from '@angular/core';
import { optionSource } from '../../shared/controls';
import { marker } from '../../shared/translation/marker';
import { appendForm, AppendFormComponent, AppendTexts } from '../member-groups/append-form.component';
import { chosenIds } from '../member-groups/chosen-ids';
import { ServicegroupsService } from './servicegroups.service';

@Component({
  selector: 'vtx-servicegroups-append',
  imports: [AppendFormComponent],
  template: `<vtx-append-form [form]="form" [groups]="groups" [texts]="texts" />`,
})
export class ServicegroupsAppendComponent {
  private readonly service = inject(ServicegroupsService);
  private readonly chosen = chosenIds();
  protected readonly form = appendForm({
    controller: 'servicegroups',
    title: marker('Append services to service group'),
    fallback: '/services/index',
    save: (id) => this.service.appendServices({ Servicegroup: { id, services: { _ids: this.chosen } } }),
  });
  protected readonly groups = optionSource({
    load: ({ search }) => this.service.loadServicegroupsByString({ 'filter[Containers.name]': search }),
    selected: () => this.form.record().group,
  });
  protected readonly texts: AppendTexts = {
    heading: marker('Append services'),
    subheading: marker('to service group'),
    group: marker('Service group'),
    notice: marker(
      'Services that could not be assigned to the selected service group due to container permissions, will be removed automatically',
    ),
    submit: marker('Append service to group'),
    fallback: '/services/index',
    cancelFallback: '/servicegroups/index',
    errorField: 'servicegroup_id',
  };
}
