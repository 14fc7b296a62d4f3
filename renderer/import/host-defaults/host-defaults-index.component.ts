import { Component, inject } from '@angular/core';
import { Column, ListPageComponent, listProviders, ListState, RowTemplateDirective } from '../../shared/lists';
import { provideDelete } from '../../shared/mass-actions';
import { marker } from '../../shared/translation/marker';
import { editAddresses, importChangelog } from '../shared';
import { HostdefaultListParams } from './host-defaults.rules';
import { HostdefaultsService } from './host-defaults.service';

const controller = 'import_module/HostDefaults';

@Component({
  selector: 'vtx-hostdefaults-index',
  imports: [ListPageComponent, RowTemplateDirective],
  providers: [listProviders, provideDelete(HostdefaultsService)],
  template: `
    <vtx-list-page
      showsWay
      heading="Host Defaults"
      subheading="Overview"
      icon="fa-solid fa-sliders"
      [list]="list"
      [columns]="columns"
      [rowActions]="['edit', changelog, 'delete']"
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
        <div role="cell" [title]="row.description">{{ row.description }}</div>
        <div role="cell" [title]="row.container">{{ row.container }}</div>
      </ng-template>
    </vtx-list-page>
  `,
})
export class HostdefaultsIndexComponent {
  protected readonly list = new ListState({
    controller,
    parameters: HostdefaultListParams,
    load: inject(HostdefaultsService).getIndex,
    rows: ({ hostdefaults }) => hostdefaults,
    item: ({ id, name }) => ({ id, displayName: name }),
    mayEdit: ({ allowEdit }) => allowEdit,
    keepsButton: true,
    deletesNothing: () => true,
  });
  protected readonly addressOf = editAddresses(controller);
  protected readonly changelog = importChangelog('Hostdefault');
  protected readonly columns: Column[] = [
    {
      heading: marker('Name'),
      sort: 'Hostdefaults.name',
      filter: { kind: 'text', placeholder: marker('Filter by host defaults name') },
      width: 14,
      grow: 2,
    },
    {
      heading: marker('Description'),
      sort: 'Hostdefaults.description',
      filter: { kind: 'text', placeholder: marker('Filter by host defaults description') },
      width: 14,
      grow: 3,
    },
    { heading: marker('Container'), width: 12, grow: 1 },
  ];
}
