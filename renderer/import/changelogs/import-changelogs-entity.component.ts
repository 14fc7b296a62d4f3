import { Component, inject, input } from '@angular/core';
import {
  changelogList,
  ChangelogListParams,
  ChangelogPageComponent,
  objectChanges,
  objectTypeOf,
} from '../../shared/changelog';
import { listProviders } from '../../shared/lists';
import { ImportObjectTypesEnum } from './import-changelogs.records';
import { ImportChangelogsService } from './import-changelogs.service';

/** Who changed one object of the import, and what. */
@Component({
  selector: 'vtx-import-changelogs-entity',
  imports: [ChangelogPageComponent],
  providers: [listProviders],
  template: `<vtx-changelog-page subheading="entity" fallback="/changelogs/index" [changes]="changes" />`,
})
export class ImportChangelogsEntityComponent {
  readonly type = input.required<string>();
  readonly id = input.required<string>();
  private readonly changelogs = inject(ImportChangelogsService);
  protected readonly changes = changelogList({
    parameters: ChangelogListParams.entity,
    load: (parameters) =>
      objectChanges(
        { id: this.id(), type: objectTypeOf(ImportObjectTypesEnum, this.type()) },
        (query) => this.changelogs.getEntity(query),
        parameters,
      ),
    actions: ['add', 'edit', 'delete'],
  });
}
