import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import type { Option } from '../shared/records';
import { angular, ControllerRequests, ServerRequests, WriteResult } from '../shared/requests';
import type { MapCopySource, MapEditAnswer, MapListAnswer, MapRecord } from './map-lists.records';

/** The one client of the server's maps controller. */
@Injectable({ providedIn: 'root' })
export class MapsService {
  private readonly requests = inject(ServerRequests);
  private readonly maps = new ControllerRequests('map_module/maps', 'Map');

  readonly getIndex = this.maps.index<MapListAnswer>;
  readonly getEdit = this.maps.one<MapEditAnswer>;
  readonly add: (record: MapRecord) => Observable<WriteResult<{ id: number }>> = this.maps.add;
  readonly updateMap: (record: MapRecord) => Observable<WriteResult<{ id: number }>> = this.maps.edit;
  readonly delete = this.maps.delete;
  readonly getMapsCopy = this.maps.copySources<MapCopySource>;
  readonly saveMapsCopy = this.maps.saveCopies;
  readonly loadContainers = this.maps.loadContainers;

  loadSatellites(containerIds: readonly number[]): Observable<{ satellites: Option[] }> {
    return this.requests.read('/containers/loadSatellitesByContainerIds.json', {
      ...angular,
      'containerIds[]': containerIds,
    });
  }
}
