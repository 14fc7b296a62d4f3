import { Component, inject, input } from '@angular/core';
import { map } from 'rxjs';
import { marker } from '../../shared/translation/marker';
import { GroupDefinition } from '../group-form/group-definition';
import { GroupFormComponent } from '../group-form/group-form.component';
import type { ServicegroupRecord } from '../member-groups/member-groups.records';
import { chosenIds } from '../member-groups/chosen-ids';
import { ServicegroupsService } from './servicegroups.service';

function servicegroup(): GroupDefinition<ServicegroupRecord> {
  const service = inject(ServicegroupsService);
  const chosen = chosenIds();
  return {
    texts: {
      section: marker('Service groups'),
      newHeading: marker('Create new service group'),
      heading: marker('Edit service group:'),
      newSubmitLabel: marker('Create service group'),
      submitLabel: marker('Update service group'),
      title: marker('Servicegroup'),
    },
    icon: 'fa-solid fa-gears',
    list: '/servicegroups/index',
    address: { field: 'servicegroup_url', label: marker('Service group URL') },
    members: [
      {
        field: 'services',
        label: marker('Services'),
        grouped: true,
        load: (container, { search, selected }) => service.loadServices(container, search, selected),
      },
      {
        field: 'servicetemplates',
        label: marker('Service templates'),
        load: (container, { search, selected }) => service.loadServicetemplates(container, search, selected),
      },
    ],
    fresh: () => ({
      container: { name: '', parent_id: 0 },
      description: '',
      servicegroup_url: '',
      tags: '',
      services: { _ids: [...chosen] },
      servicetemplates: { _ids: [] },
    }),
    load: (id) => service.getEdit(id).pipe(map((answer) => answer.servicegroup.Servicegroup)),
    save: (group) => (group.id ? service.updateServicegroup(group) : service.addServicegroup(group)),
    loadContainers: () => service.loadContainers(),
  };
}

/** For new groups, too. */
@Component({
  selector: 'vtx-servicegroups-edit',
  imports: [GroupFormComponent],
  providers: [{ provide: GroupDefinition, useFactory: servicegroup }],
  template: `<vtx-group-form [id]="id()" />`,
})
export class ServicegroupsEditComponent {
  readonly id = input<string>();
}
