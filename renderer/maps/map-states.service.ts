import { inject, Injectable } from '@angular/core';
import { map, Observable } from 'rxjs';
import { asRecord } from '../shared/records';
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

/** An object without anything to tell may come without a record: elements read from an empty one. */
export const withData = <Status extends { data: object }>(status: Status): Status => ({
  ...status,
  data: asRecord(status.data) ?? {},
});

/** The live state of single elements. Nobody waits for it: a refusal never leads away from the map. */
@Injectable({ providedIn: 'root' })
export class MapItemBaseService {
  private readonly requests = inject(ServerRequests);

  getMapItem(item: ObjectOnMap, more: QueryParameters = {}): Observable<MapItemStatus> {
    return this.read<MapItemStatus>('mapitem', { ...askedFor(item), ...more }).pipe(map(withData));
  }

  getMapSummaryItem(item: ObjectOnMap): Observable<MapSummaryItemStatus> {
    return this.read<MapSummaryItemStatus>('mapsummaryitem', askedFor(item)).pipe(map(withData));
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
