import { Component, inject, input } from '@angular/core';
import { map } from 'rxjs';
import { CopyField, copyForm, CopyPageComponent, CopyRow } from '../../shared/forms';
import { marker } from '../../shared/translation/marker';
import { inSeconds } from '../maps.rules';
import { MapsService } from '../maps.service';

interface MapCopyRow extends CopyRow {
  Source: { id: number; name: string; title: string; refresh_interval: number };
}

@Component({
  selector: 'vtx-maps-copy',
  imports: [CopyPageComponent],
  template: `
    <vtx-copy-page
      section="Maps"
      subheading="Copy map/s"
      icon="fa-solid fa-map-location-dot"
      sourceLabel="Source map:"
      fallback="/map_module/maps/index"
      model="Map"
      [form]="form"
      [fields]="fields"
    />
  `,
})
export class MapsCopyComponent {
  readonly ids = input.required<string>();
  private readonly maps = inject(MapsService);
  protected readonly fields: CopyField<MapCopyRow>[] = [
    { name: 'name', id: 'Map#Name', label: marker('Map name'), help: marker('Name of the new map'), required: true },
    {
      name: 'title',
      id: 'Map#Title',
      label: marker('Map title'),
      help: marker('Title of the new map'),
      required: true,
    },
    {
      name: 'refresh_interval',
      id: 'Map#RefreshInterval',
      label: marker('Refresh Interval'),
      help: marker('Automatic maps update interval in seconds'),
      required: true,
      kind: 'number',
      min: 5,
      max: 180,
    },
  ];
  protected readonly form = copyForm<MapCopyRow>({
    ids: this.ids,
    load: (ids) =>
      this.maps.getMapsCopy(ids).pipe(
        map((maps) =>
          maps.map(({ id, name, title, refresh_interval }) => {
            const copied = { name, title, refresh_interval: inSeconds(refresh_interval) };
            return { Source: { id, ...copied }, Map: copied, Error: null };
          }),
        ),
      ),
    save: (rows) => this.maps.saveMapsCopy(rows),
    fallback: '/map_module/maps/index',
  });
}
