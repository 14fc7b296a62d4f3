import { Component, inject } from '@angular/core';
import { Column, ListPageComponent, listProviders, ListState, RowTemplateDirective } from '../../shared/lists';
import { provideDelete } from '../../shared/mass-actions';
import { marker } from '../../shared/translation/marker';
import { rowTexts } from '../../shared/translation/row-texts';
import { editAddresses, importChangelog } from '../shared';
import { ExternalSystemListParams } from './external-systems.rules';
import { ExternalSystemsService } from './external-systems.service';

const controller = 'import_module/ExternalSystems';

@Component({
  selector: 'vtx-external-systems-index',
  imports: [ListPageComponent, RowTemplateDirective],
  providers: [listProviders, provideDelete(ExternalSystemsService)],
  template: `
    <vtx-list-page
      showsWay
      heading="External Systems"
      subheading="Overview"
      icon="fa-solid fa-link"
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
        <div role="cell">
          @if (row.connected.status) {
            <span class="badge border border-success text-success py-0">{{ texts().online }}</span>
          } @else {
            <span class="badge border border-danger text-danger py-0" [title]="row.connected.msg?.message ?? ''">
              {{ texts().offline }}
            </span>
          }
        </div>
      </ng-template>
    </vtx-list-page>
  `,
})
export class ExternalSystemsIndexComponent {
  protected readonly list = new ListState({
    controller,
    parameters: ExternalSystemListParams,
    load: inject(ExternalSystemsService).getIndex,
    rows: ({ externalSystems }) => externalSystems,
    item: ({ id, name }) => ({ id, displayName: name }),
    mayEdit: ({ allowEdit }) => allowEdit,
    keepsButton: true,
    deletesNothing: () => true,
  });
  protected readonly addressOf = editAddresses(controller);
  protected readonly changelog = importChangelog('ExternalSystem');
  protected readonly texts = rowTexts({ online: marker('ONLINE'), offline: marker('OFFLINE') });
  protected readonly columns: Column[] = [
    {
      heading: marker('Name'),
      sort: 'ExternalSystems.name',
      filter: { kind: 'text', placeholder: marker('Filter by system name') },
      width: 14,
      grow: 2,
    },
    {
      heading: marker('Description'),
      sort: 'ExternalSystems.description',
      filter: { kind: 'text', placeholder: marker('Filter by system description') },
      width: 14,
      grow: 3,
    },
    { heading: marker('Container'), width: 12, grow: 1 },
    { heading: marker('Connectivity'), width: 8 },
  ];
}
