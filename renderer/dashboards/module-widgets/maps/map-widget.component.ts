import { Component, inject, Injectable } from '@angular/core';
import { map, Observable } from 'rxjs';
import { MapViewComponent } from '../../../maps/map-view/map-viewer';
import { MapeditorsService } from '../../../maps/mapeditors.service';
import { optionSource } from '../../../shared/controls';
import { FormFieldComponent } from '../../../shared/forms';
import type { Option } from '../../../shared/records';
import type { QueryParameters } from '../../../shared/requests';
import { BaseWidgetComponent, never, widgetFaces, WidgetSettingsService, WidgetState } from '../../base-widget';

interface MapWidgetConfig {
  map_id: number | null;
}

@Injectable({ providedIn: 'root' })
export class MapWidgetService extends WidgetSettingsService<{ config: MapWidgetConfig }, MapWidgetConfig> {
  readonly path = '/map_module/mapeditors/mapWidget.json';
  protected override readonly expects = ['config'];
  protected override readonly idTravels = 'in the body';

  private readonly mapeditors = inject(MapeditorsService);

  loadMapsByString(parameters: QueryParameters): Observable<Option[]> {
    return this.mapeditors.loadMapsByString(parameters).pipe(map(({ maps }) => maps));
  }

  protected override defaults(): MapWidgetConfig {
    return { map_id: null };
  }

  protected override bodyOf(widgetId: string, { map_id }: MapWidgetConfig): object {
    return { Widget: { id: widgetId }, map_id };
  }
}

@Component({
  selector: 'vtx-map-widget',
  imports: [FormFieldComponent, MapViewComponent, widgetFaces],
  template: `
    <vtx-widget-faces>
      <ng-template [vtxFront]="map">
        @if (+(map.applied().map_id ?? 0); as id) {
          <vtx-map-view [fits]="true" [mapId]="id" />
        } @else {
          <vtx-widget-empty [isReadonly]="isReadonly()" />
        }
      </ng-template>
      <ng-template vtxSettings>
        <vtx-form-field
          required
          label="Map"
          [id]="'map_id_' + widgetInput().id"
          [select]="map.fields.map_id"
          [options]="maps"
        />
      </ng-template>
    </vtx-widget-faces>
  `,
})
export class MapWidgetComponent extends BaseWidgetComponent {
  private readonly service = inject(MapWidgetService);
  protected readonly map = new WidgetState(this, { settings: this.service, refresh: never, loadsInside: true });
  protected readonly maps = optionSource({
    load: ({ parameters }) => this.service.loadMapsByString(parameters),
    searchKey: 'filter[Maps.name]',
    selected: () => this.map.config().map_id,
    keyType: 'number',
  });
}
