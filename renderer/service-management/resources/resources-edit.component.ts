import { Component, inject, input } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { map } from 'rxjs';
import { optionSource } from '../../shared/controls';
import { FormFieldComponent, FormPageComponent, FormState } from '../../shared/forms';
import { marker } from '../../shared/translation/marker';
import type { ResourceRecord } from './resources.records';
import { ResourcesService } from './resources.service';

/** For new resources, too. A link can name the group that they go into. */
@Component({
  selector: 'vtx-resources-edit',
  imports: [FormFieldComponent, FormPageComponent],
  template: `
    <vtx-form-page
      section="Resources"
      icon="fa-solid fa-cubes"
      heading="Edit resource:"
      newHeading="Create new resource"
      submitLabel="Update resource"
      newSubmitLabel="Create resource"
      fallback="/scm_module/resources/index"
      [subheading]="form.record().name"
      [form]="form"
    >
      <div class="card">
        <div class="card-body vtx-fields">
          <vtx-form-field
            required
            label="Resource group"
            [select]="form.fields.resourcegroup_id"
            [options]="resourcegroups"
          />
          <vtx-form-field required label="Name" [text]="form.fields.name" />
          <vtx-form-field class="vtx-whole" label="Description" [text]="form.fields.description" />
        </div>
      </div>
    </vtx-form-page>
  `,
})
export class ResourcesEditComponent {
  readonly id = input<string>();
  private readonly resources = inject(ResourcesService);
  private readonly givenGroup = Number(inject(ActivatedRoute).snapshot.queryParamMap.get('resourcegroupId')) || 0;
  protected readonly form = new FormState<ResourceRecord, { id: number }>({
    id: this.id,
    fresh: () => ({ name: '', description: '', resourcegroup_id: this.givenGroup }),
    load: (id) => this.resources.getEdit(id).pipe(map(({ resource }) => resource.Resource)),
    save: (resource) => (resource.id ? this.resources.edit(resource) : this.resources.createResource(resource)),
    title: marker('Resource'),
    fallback: '/scm_module/resources/index',
  });
  protected readonly resourcegroups = optionSource({
    load: () => this.resources.loadResourcegroups(),
    selected: () => this.form.record().resourcegroup_id,
  });
}
