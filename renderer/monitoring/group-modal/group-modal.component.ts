import { Component, computed, input, viewChild } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslocoPipe } from '@jsverse/transloco';
import { ModalComponent } from '../../shared/overlays';
import { marker } from '../../shared/translation/marker';

/** An object on its way into a group: its id and what it is called. */
export interface GroupItem {
  key: number;
  value: string;
}

export interface GroupTexts {
  modalId: string;
  /** The server's controller of the groups: first word of both routes. */
  controller: 'hostgroups' | 'servicegroups';
  heading: string;
  selected: string;
  create: string;
  append: string;
}

/** Shows the chosen objects and leads to the form that puts them into a new or an existing group. */
@Component({
  selector: 'vtx-group-modal',
  imports: [ModalComponent, RouterLink, TranslocoPipe],
  template: `
    <vtx-modal [modalId]="texts().modalId" icon="fa-solid fa-link" [heading]="texts().heading | transloco">
      <ng-template #body>
        <p>{{ texts().selected | transloco }}</p>
        <ul class="mb-0">
          @for (item of items(); track item.key) {
            <li>{{ item.value }}</li>
          }
        </ul>
      </ng-template>
      <ng-template #footer>
        <button type="button" class="btn btn-default" (click)="close()">{{ 'Cancel' | transloco }}</button>
        <a class="btn btn-default" [routerLink]="route('add')" (click)="close()">{{ texts().create | transloco }}</a>
        <a class="btn btn-primary" [routerLink]="route('append')" (click)="close()">{{ texts().append | transloco }}</a>
      </ng-template>
    </vtx-modal>
  `,
})
export class GroupModalComponent {
  readonly texts = input.required<GroupTexts>();
  readonly items = input.required<readonly GroupItem[]>();
  private readonly frame = viewChild.required(ModalComponent);
  private readonly joinedIds = computed(() =>
    this.items()
      .map(({ key }) => key)
      .join(','),
  );

  protected route(action: 'add' | 'append'): string[] {
    return ['/', this.texts().controller, action, this.joinedIds()];
  }

  protected close(): void {
    this.frame().close();
  }
}

const template = `<vtx-group-modal [texts]="texts" [items]="items()" />`;

@Component({ selector: 'vtx-hosts-add-to-hostgroup-modal', imports: [GroupModalComponent], template })
export class HostsAddToHostgroupModalComponent {
  readonly items = input<readonly GroupItem[]>([]);
  protected readonly texts: GroupTexts = {
    modalId: 'hostAddToHostgroupModal',
    controller: 'hostgroups',
    heading: marker('Append host/s to host group'),
    selected: marker('Selected hosts'),
    create: marker('Create new host group'),
    append: marker('Append existing host group'),
  };
}

@Component({ selector: 'vtx-service-add-to-servicegroup-modal', imports: [GroupModalComponent], template })
export class ServiceAddToServicegroupModalComponent {
  readonly items = input<readonly GroupItem[]>([]);
  protected readonly texts: GroupTexts = {
    modalId: 'serviceAddToServicegroupModal',
    controller: 'servicegroups',
    heading: marker('Append services/s to service group'),
    selected: marker('Selected services'),
    create: marker('Create new service group'),
    append: marker('Append existing service group'),
  };
}
