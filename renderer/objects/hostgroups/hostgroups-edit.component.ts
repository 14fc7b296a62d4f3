import { Component, inject, input } from '@angular/core';
import { map } from 'rxjs';
import { marker } from '../../shared/translation/marker';
import { GroupDefinition } from '../group-form/group-definition';
import { GroupFormComponent } from '../group-form/group-form.component';
import type { HostgroupRecord } from '../member-groups/member-groups.records';
import { chosenIds } from '../member-groups/chosen-ids';
import { HostgroupsService } from './hostgroups.service';

function hostgroup(): GroupDefinition<HostgroupRecord> {
  const service = inject(HostgroupsService);
  const chosen = chosenIds();
  return {
    texts: {
      section: marker('Host groups'),
      newHeading: marker('Create new host group'),
      heading: marker('Edit host group:'),
      newSubmitLabel: marker('Create host group'),
      submitLabel: marker('Update host group'),
      title: marker('Hostgroup'),
    },
    icon: 'fa-solid fa-server',
    list: '/hostgroups/index',
    tagsId: 'HostgroupTags',
    address: { field: 'hostgroup_url', label: marker('Host group URL') },
    members: [
      {
        field: 'hosts',
        label: marker('Hosts'),
        load: (container, { search, selected }) => service.loadHosts(container, search, selected),
      },
      {
        field: 'hosttemplates',
        label: marker('Host templates'),
        load: (container, { search, selected }) => service.loadHosttemplates(container, search, selected),
      },
    ],
    fresh: () => ({
      container: { name: '', parent_id: 0 },
      description: '',
      hostgroup_url: '',
      tags: '',
      hosts: { _ids: [...chosen] },
      hosttemplates: { _ids: [] },
    }),
    load: (id) => service.getEdit(id).pipe(map((answer) => answer.hostgroup.Hostgroup)),
    save: (group) => (group.id ? service.updateHostgroup(group) : service.addHostgroup(group)),
    loadContainers: () => service.loadContainers(),
  };
}

/** For new groups, too. */
@Component({
  selector: 'vtx-hostgroups-edit',
  imports: [GroupFormComponent],
  providers: [{ provide: GroupDefinition, useFactory: hostgroup }],
  template: `<vtx-group-form [id]="id()" />`,
})
export class HostgroupsEditComponent {
  readonly id = input<string>();
}
