import { Component, inject } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { LabelLinkComponent } from '../../shared/actions';
import { BackButtonDirective } from '../../shared/history';
import { Column, ListPageComponent, listProviders, ListState, RowTemplateDirective } from '../../shared/lists';
import { provideDelete } from '../../shared/mass-actions';
import { marker } from '../../shared/translation/marker';
import { StatuspagegroupListParams } from './statuspagegroups.rules';
import { StatuspagegroupsService } from './statuspagegroups.service';

@Component({
  selector: 'vtx-statuspagegroups-index',
  imports: [BackButtonDirective, LabelLinkComponent, ListPageComponent, RowTemplateDirective, TranslocoPipe],
  providers: [listProviders, provideDelete(StatuspagegroupsService)],
  template: `
    <vtx-list-page
      heading="Status page groups"
      subheading="Overview"
      icon="fa-solid fa-layer-group"
      [list]="list"
      [columns]="columns"
      [rowActions]="['edit', 'delete']"
      [massActions]="['delete']"
    >
      <button listBack type="button" class="btn btn-default" vtxBackButton fallbackUrl="/statuspagegroups/index">
        <i class="fa-solid fa-arrow-left" aria-hidden="true"></i> {{ 'Back' | transloco }}
      </button>
      <ng-template [vtxRow]="list" let-row>
        <div role="cell" [title]="row.name">
          <vtx-label-link route="/statuspagegroups/view" permissions="statuspagegroups.view" [objectId]="row.id">{{
            row.name
          }}</vtx-label-link>
        </div>
        <div role="cell" [title]="row.description ?? ''">{{ row.description }}</div>
        <div role="cell" [title]="row.container">{{ row.container }}</div>
      </ng-template>
    </vtx-list-page>
  `,
})
export class StatuspagegroupsIndexComponent {
  protected readonly list = new ListState({
    controller: 'statuspagegroups',
    parameters: StatuspagegroupListParams,
    load: inject(StatuspagegroupsService).getStatuspagegroups,
    rows: ({ all_statuspagegroups }) => all_statuspagegroups,
    item: ({ id, name }) => ({ id, displayName: name }),
    mayEdit: ({ allowEdit }) => allowEdit,
  });
  protected readonly columns: Column[] = [
    {
      heading: marker('Name'),
      sort: 'Statuspagegroups.name',
      filter: { kind: 'text', placeholder: marker('Filter by statuspage group name') },
      width: 14,
      grow: 1,
    },
    {
      heading: marker('Description'),
      sort: 'Statuspagegroups.description',
      filter: { kind: 'text', placeholder: marker('Filter by description') },
      width: 16,
      grow: 2,
    },
    { heading: marker('Container'), width: 12, grow: 1 },
  ];
}
