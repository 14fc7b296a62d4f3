import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import type { Option } from '../shared/records';
import { angular, ControllerRequests, serverPath, ServerRequests, WriteResult } from '../shared/requests';
import type { MapCopySource, MapFormAnswer, MapListAnswer, MapForm } from './maps.records';

/** The one client of the server's maps controller. */
@Injectable({ providedIn: 'root' })
export class MapsService {
  private readonly requests = inject(ServerRequests);
  private readonly maps = new ControllerRequests('map_module/maps', 'Map');

  readonly getIndex = this.maps.index<MapListAnswer>;
  readonly getEdit = this.maps.one<MapFormAnswer>;
  readonly add: (record: MapForm) => Observable<WriteResult<{ id: number }>> = this.maps.add;
  readonly delete = this.maps.delete;
  readonly getMapsCopy = this.maps.copySources<MapCopySource>;
  readonly saveMapsCopy = this.maps.saveCopies;
  readonly loadContainers = this.maps.loadContainers;

  updateMap(record: { Map: MapForm }): Observable<WriteResult<{ id: number }>> {
    return this.requests.write(serverPath('/map_module/maps/edit/:id.json', record.Map.id), record);
  }

  loadSatellites(containerIds: readonly number[]): Observable<{ satellites: Option[] }> {
    return this.requests.read('/containers/loadSatellitesByContainerIds.json', {
      ...angular,
      'containerIds[]': containerIds,
    });
  }
}
