import { Component, inject, input } from '@angular/core';
import {
  changelogList,
  ChangelogListParams,
  ChangelogPageComponent,
  objectChanges,
  objectTypeOf,
} from '../../shared/changelog';
import { listProviders } from '../../shared/lists';
import { ScmObjectTypesEnum } from './scm-changelogs.records';
import { ScmChangelogsService } from './scm-changelogs.service';

/** Who changed one resource or resource group, and what. */
@Component({
  selector: 'vtx-scm-changelogs-entity',
  imports: [ChangelogPageComponent],
  providers: [listProviders],
  template: `<vtx-changelog-page subheading="entity" fallback="/changelogs/index" [changes]="changes" />`,
})
export class ScmChangelogsEntityComponent {
  readonly type = input.required<string>();
  readonly id = input.required<string>();
  private readonly changelogs = inject(ScmChangelogsService);
  protected readonly changes = changelogList({
    parameters: ChangelogListParams.entity,
    load: (parameters) =>
      objectChanges(
        { id: this.id(), type: objectTypeOf(ScmObjectTypesEnum, this.type()) },
        (query) => this.changelogs.getEntity(query),
        parameters,
      ),
    actions: ['add', 'edit', 'delete'],
  });
}
