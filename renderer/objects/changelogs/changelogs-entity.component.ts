import { Component, computed, inject, input } from '@angular/core';
import {
  changelogList,
  ChangelogListParams,
  ChangelogPageComponent,
  objectChanges,
  objectTypeOf,
} from '../../shared/changelog';
import { listProviders } from '../../shared/lists';
import { ObjectTypesEnum } from '../../shared/records';
import { marker } from '../../shared/translation/marker';
import { ChangelogsService } from './changelogs.service';

/** Who changed one object, and what. */
@Component({
  selector: 'vtx-changelogs-entity',
  imports: [ChangelogPageComponent],
  providers: [listProviders],
  template: `<vtx-changelog-page subheading="entity" fallback="/changelogs/index" [changes]="changes" />`,
})
export class ChangelogsEntityComponent {
  readonly type = input.required<string>();
  readonly id = input.required<string>();
  private readonly changelogs = inject(ChangelogsService);
  protected readonly objectType = computed(() => objectTypeOf(ObjectTypesEnum, this.type()));
  protected readonly changes = changelogList({
    parameters: ChangelogListParams.entity,
    load: (parameters) =>
      objectChanges(
        { id: this.id(), type: this.objectType() },
        (query) => this.changelogs.getEntity(query),
        parameters,
      ),
    actions: ['add', 'edit', 'copy', 'delete', 'activate', 'deactivate'],
    filterFields: () =>
      this.objectType() === ObjectTypesEnum.HOST
        ? [
            {
              kind: 'flags',
              label: marker('Show services'),
              flags: [{ key: 'filter[ShowServices]', label: marker('Yes') }],
            },
          ]
        : [],
  });
}
