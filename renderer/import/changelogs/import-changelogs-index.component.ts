import { Component, inject } from '@angular/core';
import { changelogTabs } from '../../objects/changelogs/changelogs.rules';
import { changelogList, ChangelogListParams, ChangelogPageComponent } from '../../shared/changelog';
import { listProviders } from '../../shared/lists';
import { marker } from '../../shared/translation/marker';
import { ImportChangelogsService } from './import-changelogs.service';

const models = {
  Hostdefault: marker('Host defaults'),
  Importer: marker('Importer'),
  ImportedHost: marker('Imported host'),
  ImportedHostgroup: marker('Imported host group'),
  ExternalSystem: marker('External system'),
  ExternalMonitoring: marker('External monitoring'),
  StartImportData: marker('Data import'),
  SynchronizeWithMonitoring: marker('Synchronization with monitoring'),
};

/** Who changed how hosts are imported, and what each import did. */
@Component({
  selector: 'vtx-import-changelogs-index',
  imports: [ChangelogPageComponent],
  providers: [listProviders],
  template: `<vtx-changelog-page [changes]="changes" [tabs]="tabs" />`,
})
export class ImportChangelogsIndexComponent {
  private readonly changelogs = inject(ImportChangelogsService);
  protected readonly tabs = changelogTabs('/import_module/import_changelogs/index');
  protected readonly changes = changelogList({
    parameters: ChangelogListParams.all,
    load: (parameters) => this.changelogs.getIndex(parameters),
    actions: ['add', 'edit', 'delete', 'import', 'synchronization'],
    models,
    filterFields: () => [
      { kind: 'text', label: marker('Name'), placeholder: marker('Filter by name'), key: 'filter[Changelogs.name]' },
    ],
  });
}
