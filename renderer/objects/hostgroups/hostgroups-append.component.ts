import { Component, inject } from '@angular/core';
import { optionSource } from '../../shared/controls';
import { marker } from '../../shared/translation/marker';
import { appendForm, AppendFormComponent, AppendTexts } from '../member-groups/append-form.component';
import { chosenIds } from '../member-groups/chosen-ids';
import { HostgroupsService } from './hostgroups.service';

@Component({
  selector: 'vtx-hostgroups-append',
  imports: [AppendFormComponent],
  template: `<vtx-append-form [form]="form" [groups]="groups" [texts]="texts" />`,
})
export class HostgroupsAppendComponent {
  private readonly service = inject(HostgroupsService);
  private readonly chosen = chosenIds();
  protected readonly form = appendForm({
    controller: 'hostgroups',
    title: marker('Append hosts to host group'),
    fallback: '/hosts/index',
    save: (id) => this.service.appendHosts({ Hostgroup: { id, hosts: { _ids: this.chosen } } }),
  });
  protected readonly groups = optionSource({
    load: ({ search }) => this.service.loadHostgroupsByString({ 'filter[Containers.name]': search }),
    selected: () => this.form.record().group,
  });
  protected readonly texts: AppendTexts = {
    heading: marker('Append hosts'),
    subheading: marker('to host group'),
    group: marker('Host group'),
    notice: marker(
      'Hosts that could not be assigned to the selected host group due to container permissions, will be removed automatically',
    ),
    submit: marker('Append host to group'),
    fallback: '/hosts/index',
    cancelFallback: '/hostgroups/index',
    errorField: 'hostgroup_id',
  };
}
