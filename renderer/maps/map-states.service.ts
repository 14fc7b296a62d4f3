import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { angular, QueryParameters, ServerRequests } from '../shared/requests';
import type { MapItemStatus, MapObjectType, MapSummary, MapSummaryItemStatus } from './maps.records';

/** What the server has to know of an element to tell its state. */
export interface ObjectOnMap {
  object_id: number | null;
  map_id: number | string;
  type: MapObjectType | 'stateless';
}

const askedFor = ({ object_id, map_id, type }: ObjectOnMap): QueryParameters => ({
  objectId: object_id,
  mapId: map_id,
  type,
});

/** The live state of single elements. Nobody waits for it: a refusal never leads away from the map. */
@Injectable({ providedIn: 'root' })
export class MapItemBaseService {
  private readonly requests = inject(ServerRequests);

  getMapItem(item: ObjectOnMap, more: QueryParameters = {}): Observable<MapItemStatus> {
    return this.read('mapitem', { ...askedFor(item), ...more });
  }

  getMapSummaryItem(item: ObjectOnMap): Observable<MapSummaryItemStatus> {
    return this.read('mapsummaryitem', askedFor(item));
  }

  /** The service behind a graph, with what its measured values are asked for by. */
  getGraphItem({ object_id, type }: ObjectOnMap): Observable<GraphItemAnswer> {
    return this.read('graph', { serviceId: object_id, type });
  }

  /** For the summary that shows while the pointer rests on an element. */
  getMapsummary({ object_id, type }: ObjectOnMap, summary: boolean): Observable<{ summary: MapSummary }> {
    return this.read('mapsummary', { objectId: object_id, type, summary });
  }

  /** The server wants no name before the ending. */
  private read<Answer>(operation: string, parameters: QueryParameters): Observable<Answer> {
    return this.requests.read(
      `/map_module/mapeditors/${operation}/.json`,
      { ...angular, disableGlobalLoader: true, ...parameters },
      { manner: 'background' },
    );
  }
}

export interface GraphItemAnswer {
  allowView: boolean;
  host: { uuid: string; hostname?: string };
  service: { uuid: string; servicename: string };
}
