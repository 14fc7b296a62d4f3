import { Component, inject, input, model } from '@angular/core';
import { HostgroupsService } from '../../../objects/hostgroups/hostgroups.service';
import { ServicegroupsService } from '../../../objects/servicegroups/servicegroups.service';
import { ContainersService } from '../../../shared/containers';
import { MultiSelectComponent, optionSource } from '../../../shared/controls';
import type { ChoicePart } from './widget-filter';

/** Several containers or groups, searched for on the server. What is chosen stays through every search. */
@Component({
  selector: 'vtx-group-choice',
  imports: [MultiSelectComponent],
  template: `<vtx-multi-select class="w-100" [id]="id()" [options]="options" [(value)]="chosen" />`,
})
export class GroupChoiceComponent {
  readonly id = input.required<string>();
  readonly from = input.required<ChoicePart['from']>();
  readonly chosen = model.required<number[]>();
  private readonly containers = inject(ContainersService);
  private readonly hostgroups = inject(HostgroupsService);
  private readonly servicegroups = inject(ServicegroupsService);

  protected readonly options = optionSource({
    load: ({ parameters }) => {
      switch (this.from()) {
        case 'containers':
          return this.containers.loadContainersByString(parameters);
        case 'hostgroups':
          return this.hostgroups.loadHostgroupsByString(parameters);
        case 'servicegroups':
          return this.servicegroups.loadServicegroupsByString(parameters);
      }
    },
    searchKey: 'filter[Containers.name]',
    selected: () => this.chosen(),
    keyType: 'number',
  });
}
