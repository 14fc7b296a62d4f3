import { Component, inject, input } from '@angular/core';
import { map } from 'rxjs';
import { copyForm, CopyPageComponent } from '../../shared/forms';
import { marker } from '../../shared/translation/marker';
import { groupCopyFields, GroupCopyRow } from '../group-form/group-copies';
import { HostgroupsService } from './hostgroups.service';

@Component({
  selector: 'vtx-hostgroups-copy',
  imports: [CopyPageComponent],
  template: `
    <vtx-copy-page
      subheading="Copy host group/s"
      icon="fa-solid fa-server"
      sourceLabel="Source host group:"
      fallback="/hostgroups/index"
      model="Hostgroup"
      [form]="form"
      [fields]="fields"
    />
  `,
})
export class HostgroupsCopyComponent {
  readonly ids = input.required<string>();
  private readonly service = inject(HostgroupsService);
  protected readonly fields = groupCopyFields(marker('Name of the new host group'));
  protected readonly form = copyForm<GroupCopyRow>({
    ids: this.ids,
    load: (ids) =>
      this.service.getHostgroupsCopy(ids).pipe(
        map((groups) =>
          groups.map(({ id, description, container: { name } }) => ({
            Source: { id, name },
            Hostgroup: { container: { name }, description },
            Error: null,
          })),
        ),
      ),
    save: (rows) => this.service.saveHostgroupsCopy(rows),
    fallback: '/hostgroups/index',
  });
}
