import { Component, inject } from '@angular/core';
import { changelogList, ChangelogListParams, ChangelogPageComponent } from '../../shared/changelog';
import { listProviders } from '../../shared/lists';
import { marker } from '../../shared/translation/marker';
import { changelogTabs } from './changelogs.rules';
import { ChangelogsService } from './changelogs.service';

const models = {
  Command: marker('Command'),
  Contact: marker('Contact'),
  Contactgroup: marker('Contact group'),
  Host: marker('Host'),
  Hostgroup: marker('Host group'),
  Hosttemplate: marker('Host template'),
  Service: marker('Service'),
  Servicegroup: marker('Service group'),
  Servicetemplate: marker('Service template'),
  Servicetemplategroup: marker('Service template group'),
  Timeperiod: marker('Time period'),
  Location: marker('Location'),
  Tenant: marker('Tenant'),
  Container: marker('Container'),
  Export: marker('Export // an object'),
  User: marker('User'),
};

@Component({
  selector: 'vtx-changelogs-index',
  imports: [ChangelogPageComponent],
  providers: [listProviders],
  template: `<vtx-changelog-page [changes]="changes" [tabs]="tabs" />`,
})
export class ChangelogsIndexComponent {
  private readonly changelogs = inject(ChangelogsService);
  protected readonly tabs = changelogTabs('/changelogs/index');
  protected readonly changes = changelogList({
    parameters: ChangelogListParams.all,
    load: (parameters) => this.changelogs.getIndex(parameters),
    actions: ['add', 'edit', 'copy', 'delete', 'activate', 'deactivate', 'export'],
    models,
    selectsAllModels: true,
    filterFields: () => [
      { kind: 'text', label: marker('Name'), placeholder: marker('Filter by name'), key: 'filter[Changelogs.name]' },
    ],
  });
}
