import { Component, inject } from '@angular/core';
import { Column, ListPageComponent, listProviders, ListState, RowTemplateDirective } from '../../shared/lists';
import { provideDelete } from '../../shared/mass-actions';
import { marker } from '../../shared/translation/marker';
import { editAddresses, importChangelog } from '../shared';
import { ExternalMonitoringListParams } from './external-monitorings.rules';
import { ExternalMonitoringsService } from './external-monitorings.service';

const controller = 'import_module/ExternalMonitorings';

@Component({
  selector: 'vtx-external-monitorings-index',
  imports: [ListPageComponent, RowTemplateDirective],
  providers: [listProviders, provideDelete(ExternalMonitoringsService)],
  template: `
    <vtx-list-page
      showsWay
      heading="External Monitorings"
      subheading="Overview"
      icon="fa-solid fa-binoculars"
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
        <div role="cell">
          @if (row.system_type) {
            <span class="badge vtx-setting">{{ row.system_type }}</span>
          }
        </div>
        <div role="cell" [title]="row.container">{{ row.container }}</div>
      </ng-template>
    </vtx-list-page>
  `,
})
export class ExternalMonitoringsIndexComponent {
  protected readonly list = new ListState({
    controller,
    parameters: ExternalMonitoringListParams,
    load: inject(ExternalMonitoringsService).getIndex,
    rows: ({ externalMonitorings }) => externalMonitorings,
    item: ({ id, name }) => ({ id, displayName: name }),
    mayEdit: ({ allowEdit }) => allowEdit,
    keepsButton: true,
    deletesNothing: () => true,
  });
  protected readonly addressOf = editAddresses(controller);
  protected readonly changelog = importChangelog('ExternalMonitoring');
  protected readonly columns: Column[] = [
    {
      heading: marker('Name'),
      sort: 'ExternalMonitorings.name',
      filter: { kind: 'text', placeholder: marker('Filter by monitoring system name') },
      width: 14,
      grow: 2,
    },
    {
      heading: marker('Description'),
      sort: 'ExternalMonitorings.description',
      filter: { kind: 'text', placeholder: marker('Filter by monitoring system description') },
      width: 14,
      grow: 3,
    },
    { heading: marker('System type'), width: 9 },
    { heading: marker('Container'), width: 12, grow: 1 },
  ];
}
