import { inject, Injectable } from '@angular/core';
import { map, Observable } from 'rxjs';
import { asLists, Option } from '../shared/records';
import { angular, ControllerRequests, ObjectId, serverPath, ServerRequests, WriteResult } from '../shared/requests';
import type { RotationEditAnswer, RotationListAnswer, RotationRecord } from './maps.records';

/** The one client of the server's map rotations controller. */
@Injectable({ providedIn: 'root' })
export class RotationsService {
  private readonly requests = inject(ServerRequests);
  private readonly rotations = new ControllerRequests('map_module/rotations', 'Rotation');

  readonly getIndex = this.rotations.index<RotationListAnswer>;
  readonly getEdit = (id: ObjectId): Observable<RotationEditAnswer> =>
    this.rotations
      .one<RotationEditAnswer>(id)
      .pipe(map((answer) => ({ ...answer, rotation: asLists(answer.rotation, 'containers', 'maps') })));
  readonly add = this.rotations.add<RotationRecord>;
  readonly delete = this.rotations.delete;
  readonly loadContainers = this.rotations.loadContainers;

  /** The id travels in the path only. */
  updateRotation(record: RotationRecord, id: ObjectId): Observable<WriteResult<{ id: number }>> {
    return this.requests.write(serverPath('/map_module/rotations/edit/:id.json', id), { Rotation: record });
  }

  loadMaps(containerIds: readonly number[]): Observable<{ maps: Option[] }> {
    return this.requests.read('/map_module/rotations/loadMaps.json', { ...angular, 'containerIds[]': containerIds });
  }
}
