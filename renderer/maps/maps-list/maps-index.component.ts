import { Component, inject } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { LabelLinkComponent } from '../../shared/actions';
import { BackButtonDirective } from '../../shared/history';
import { Column, ListPageComponent, listProviders, ListState, RowTemplateDirective } from '../../shared/lists';
import { provideDelete } from '../../shared/mass-actions';
import { marker } from '../../shared/translation/marker';
import { MapListParams } from '../maps.rules';
import { MapsService } from '../maps.service';

@Component({
  selector: 'vtx-maps-index',
  imports: [BackButtonDirective, LabelLinkComponent, ListPageComponent, RowTemplateDirective, TranslocoPipe],
  providers: [listProviders, provideDelete(MapsService)],
  template: `
    <vtx-list-page
      heading="Maps"
      subheading="overview"
      icon="fa-solid fa-map-location-dot"
      [canAdd]="false"
      [list]="list"
      [columns]="columns"
      [massActions]="['copy', 'delete']"
    >
      <button listBack type="button" class="btn btn-default" vtxBackButton fallbackUrl="/map_module/maps/index">
        <i class="fa-solid fa-arrow-left" aria-hidden="true"></i> {{ 'Back' | transloco }}
      </button>
      <ng-template [vtxRow]="list" let-row>
        <div role="cell">
          <vtx-label-link
            route="/map_module/mapeditors/view"
            permissions="mapmodule.mapeditors.view"
            [objectId]="row.id + '/false'"
            >{{ row.name }}</vtx-label-link
          >
        </div>
        <div role="cell" [title]="row.title">{{ row.title }}</div>
      </ng-template>
    </vtx-list-page>
  `,
})
export class MapsIndexComponent {
  protected readonly list = new ListState({
    controller: 'map_module/maps',
    parameters: MapListParams,
    load: inject(MapsService).getIndex,
    rows: ({ all_maps }) => all_maps,
    item: ({ id, name }) => ({ id, displayName: name }),
    mayEdit: ({ allowEdit }) => allowEdit,
  });
  protected readonly columns: Column[] = [
    {
      heading: marker('Map name'),
      sort: 'Maps.name',
      filter: { kind: 'text', placeholder: marker('Filter by Map name') },
      width: 14,
      grow: 1,
    },
    {
      heading: marker('Map title'),
      sort: 'Maps.title',
      filter: { kind: 'text', placeholder: marker('Filter by Map title') },
      width: 16,
      grow: 2,
    },
  ];
}
