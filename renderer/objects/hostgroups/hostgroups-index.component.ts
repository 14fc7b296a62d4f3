import { Component, inject } from '@angular/core';
import { listProviders } from '../../shared/lists';
import { provideDelete } from '../../shared/mass-actions';
import { marker } from '../../shared/translation/marker';
import { memberGroupList, MemberGroupListComponent } from '../member-groups/member-group-list.component';
import { HostgroupsService } from './hostgroups.service';

@Component({
  selector: 'vtx-hostgroups-index',
  imports: [MemberGroupListComponent],
  providers: [listProviders, provideDelete(HostgroupsService)],
  template: `
    <vtx-member-group-list heading="Host groups" icon="fa-solid fa-server" [list]="list" [nameTexts]="nameTexts" />
  `,
})
export class HostgroupsIndexComponent {
  protected readonly list = memberGroupList({
    controller: 'hostgroups',
    load: inject(HostgroupsService).getIndex,
    rows: (answer) => answer.all_hostgroups,
  });
  protected readonly nameTexts = {
    heading: marker('Host group name'),
    placeholder: marker('Filter by host group name'),
  };
}
