import { Component, computed, inject, input } from '@angular/core';
import { of } from 'rxjs';
import { changelogList, ChangelogListParams, ChangelogPageComponent } from '../../shared/changelog';
import { listProviders } from '../../shared/lists';
import { ObjectTypesEnum } from '../../shared/records';
import { marker } from '../../shared/translation/marker';
import { ChangelogsService } from './changelogs.service';

/** "host", "Host" … → the server's number for that kind of object. */
export function objectTypeOf(name: string): number | undefined {
  const type = Object.hasOwn(ObjectTypesEnum, name.toUpperCase())
    ? ObjectTypesEnum[name.toUpperCase() as keyof typeof ObjectTypesEnum]
    : undefined;
  return typeof type === 'number' ? type : undefined;
}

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
  protected readonly objectType = computed(() => objectTypeOf(this.type()));
  protected readonly changes = changelogList({
    parameters: ChangelogListParams.entity,
    load: (parameters) => {
      const [id, type] = [Number(this.id()), this.objectType()];
      if (!id || type === undefined) return of({ all_changes: [] });
      return this.changelogs.getEntity({
        ...parameters,
        'filter[Changelogs.object_id]': id,
        'filter[Changelogs.objecttype_id]': [type],
      });
    },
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
