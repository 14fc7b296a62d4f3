import { Component, inject } from '@angular/core';
import { changelogTabs } from '../../objects/changelogs/changelogs.rules';
import { changelogList, ChangelogListParams, ChangelogPageComponent } from '../../shared/changelog';
import { listProviders } from '../../shared/lists';
import { marker } from '../../shared/translation/marker';
import { ScmChangelogsService } from './scm-changelogs.service';

/** Who changed resources and their groups. */
@Component({
  selector: 'vtx-scm-changelogs-index',
  imports: [ChangelogPageComponent],
  providers: [listProviders],
  template: `<vtx-changelog-page [changes]="changes" [tabs]="tabs" />`,
})
export class ScmChangelogsIndexComponent {
  private readonly changelogs = inject(ScmChangelogsService);
  protected readonly tabs = changelogTabs('/scm_module/scm_changelogs/index');
  protected readonly changes = changelogList({
    parameters: ChangelogListParams.all,
    load: (parameters) => this.changelogs.getIndex(parameters),
    actions: ['add', 'edit', 'delete'],
    models: { Resourcegroup: marker('Resource groups'), Resource: marker('Resource') },
    filterFields: () => [
      { kind: 'text', label: marker('Name'), placeholder: marker('Filter by name'), key: 'filter[Changelogs.name]' },
    ],
  });
}
