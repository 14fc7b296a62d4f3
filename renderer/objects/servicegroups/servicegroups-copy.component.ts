import { Component, inject, input } from '@angular/core';
import { map } from 'rxjs';
import { copyForm, CopyPageComponent } from '../../shared/forms';
import { marker } from '../../shared/translation/marker';
import { groupCopyFields, GroupCopyRow } from '../group-form/group-copies';
import { ServicegroupsService } from './servicegroups.service';

@Component({
  selector: 'vtx-servicegroups-copy',
  imports: [CopyPageComponent],
  template: `
    <vtx-copy-page
      subheading="Copy service group/s"
      icon="fa-solid fa-gears"
      sourceLabel="Source service group:"
      fallback="/servicegroups/index"
      model="Servicegroup"
      [form]="form"
      [fields]="fields"
    />
  `,
})
export class ServicegroupsCopyComponent {
  readonly ids = input.required<string>();
  private readonly service = inject(ServicegroupsService);
  protected readonly fields = groupCopyFields(marker('Name of the new service group'));
  protected readonly form = copyForm<GroupCopyRow>({
    ids: this.ids,
    load: (ids) =>
      this.service.getServicegroupsCopy(ids).pipe(
        map((groups) =>
          groups.map(({ id, description, container: { name } }) => ({
            Source: { id, name },
            Servicegroup: { container: { name }, description },
            Error: null,
          })),
        ),
      ),
    save: (rows) => this.service.saveServicegroupsCopy(rows),
    fallback: '/servicegroups/index',
  });
}
