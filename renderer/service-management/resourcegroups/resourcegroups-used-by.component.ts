import { Component, inject, input } from '@angular/core';
import { map } from 'rxjs';
import { valuesOf } from '../../shared/records';
import { marker } from '../../shared/translation/marker';
import { UsedByPageComponent, UsedBySection } from '../../shared/used-by';
import { ResourcegroupsService } from './resourcegroups.service';

@Component({
  selector: 'vtx-resourcegroups-used-by',
  imports: [UsedByPageComponent],
  template: `
    <vtx-used-by-page
      one="Resource group"
      many="Resource groups"
      unused="This resource group is not used by any object"
      icon="fa-solid fa-layer-group"
      listUrl="/scm_module/resourcegroups/index"
      [sections]="sections"
      [usedBy]="load"
    />
  `,
})
export class ResourcegroupsUsedByComponent {
  readonly id = input.required<string>();
  private readonly resourcegroups = inject(ResourcegroupsService);
  protected readonly sections: UsedBySection[] = [
    {
      key: 'resources',
      label: marker('Resource'),
      icon: 'fa-solid fa-cubes',
      route: '/scm_module/resources/edit',
      permission: 'scmmodule.resources.edit',
    },
  ];
  protected readonly load = () =>
    this.resourcegroups.usedBy(this.id()).pipe(
      map(({ container, resources: all }) => {
        const resources = valuesOf(all).map((resource) => ({ ...resource }));
        return { name: container.name, objects: { resources }, total: resources.length };
      }),
    );
}
