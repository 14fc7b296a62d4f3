import { Component, inject } from '@angular/core';
import { listProviders } from '../../shared/lists';
import { provideDelete } from '../../shared/mass-actions';
import { marker } from '../../shared/translation/marker';
import { memberGroupList, MemberGroupListComponent } from '../member-groups/member-group-list.component';
import { ServicegroupsService } from './servicegroups.service';

@Component({
  selector: 'vtx-servicegroups-index',
  imports: [MemberGroupListComponent],
  providers: [listProviders, provideDelete(ServicegroupsService)],
  template: `
    <vtx-member-group-list heading="Service groups" icon="fa-solid fa-gears" [list]="list" [nameTexts]="nameTexts" />
  `,
})
export class ServicegroupsIndexComponent {
  protected readonly list = memberGroupList({
    controller: 'servicegroups',
    load: inject(ServicegroupsService).getIndex,
    rows: (answer) => answer.all_servicegroups,
  });
  protected readonly nameTexts = {
    heading: marker('Service group name'),
    placeholder: marker('Filter by service group name'),
  };
}
