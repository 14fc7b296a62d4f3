import { Component, inject } from '@angular/core';
import {
  Column,
  ListPageComponent,
  listProviders,
  ListState,
  ObjectEntry,
  RowAction,
  RowTemplateDirective,
} from '../../shared/lists';
import { provideDelete } from '../../shared/mass-actions';
import { marker } from '../../shared/translation/marker';
import type { RotationRow } from '../maps.records';
import { rotationAddress, RotationListParams } from '../maps.rules';
import { RotationsService } from '../rotations.service';
import { actionSigns } from '../../shared/actions/action-signs';

@Component({
  selector: 'vtx-rotations-index',
  imports: [ListPageComponent, RowTemplateDirective],
  providers: [listProviders, provideDelete(RotationsService)],
  template: `
    <vtx-list-page
      section="Rotations"
      sectionUrl="/map_module/rotations/index"
      heading="Rotations"
      subheading="overview"
      icon="fa-solid fa-arrows-rotate"
      [list]="list"
      [columns]="columns"
      [rowActions]="actions"
      [massActions]="['delete']"
    >
      <ng-template [vtxRow]="list" let-row>
        <div role="cell" [title]="row.name">
          @if (addressOf(row); as address) {
            <a [href]="address">{{ row.name }}</a>
          } @else {
            {{ row.name }}
          }
        </div>
        <div role="cell">{{ row.interval }}</div>
      </ng-template>
    </vtx-list-page>
  `,
})
export class RotationsIndexComponent {
  protected readonly list = new ListState({
    controller: 'map_module/rotations',
    parameters: RotationListParams,
    load: inject(RotationsService).getIndex,
    rows: ({ all_rotations }) => all_rotations,
    item: ({ id, name }) => ({ id, displayName: name }),
    mayEdit: ({ allowEdit }) => allowEdit,
    keepsMenu: true,
  });
  protected readonly actions: (ObjectEntry | RowAction<RotationRow>)[] = [
    // unlike the deletion, which stays in the menu
    {
      label: marker('Edit'),
      icon: actionSigns.edit,
      permission: 'mapmodule.rotations.edit',
      allow: ({ allowEdit }) => allowEdit,
      route: ({ id }) => `/map_module/rotations/edit/${id}`,
    },
    {
      label: marker('View'),
      icon: 'fa-solid fa-eye',
      permission: 'mapmodule.mapeditors.view',
      allow: ({ ids }) => Boolean(ids),
      route: (row) => rotationAddress(row, false),
      separated: true,
    },
    {
      label: marker('View in fullscreen'),
      icon: 'fa-solid fa-expand',
      permission: 'mapmodule.mapeditors.view',
      allow: ({ ids }) => Boolean(ids),
      route: (row) => rotationAddress(row, true),
    },
    'delete',
  ];
  protected readonly columns: Column[] = [
    {
      heading: marker('Rotation name'),
      sort: 'Rotations.name',
      filter: { kind: 'text', placeholder: marker('Filter by Rotation name') },
      width: 16,
      grow: 2,
    },
    {
      heading: marker('Rotation interval'),
      sort: 'Rotations.interval',
      filter: { kind: 'text', placeholder: marker('Filter by Rotation Interval') },
      width: 12,
      grow: 1,
    },
  ];

  /** The rotation itself; one without maps leads to its form. */
  protected addressOf(row: RotationRow): string {
    if (row.ids) return rotationAddress(row, false);
    return row.allowEdit ? `/map_module/rotations/edit/${row.id}` : '';
  }
}
