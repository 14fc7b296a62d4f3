import { inject, Injectable } from '@angular/core';
import { map, Observable } from 'rxjs';
import {
  ControllerRequests,
  ObjectId,
  savedMember,
  serverPath,
  ServerRequests,
  WriteResult,
} from '../../shared/requests';
import type { HostdefaultElements, HostdefaultListAnswer, HostdefaultRecord } from './host-defaults.records';

interface Saved {
  id: number;
}

/** The one client of the server's host defaults controller. */
@Injectable({ providedIn: 'root' })
export class HostdefaultsService {
  private readonly requests = inject(ServerRequests);
  private readonly hostdefaults = new ControllerRequests('import_module/host_defaults', 'Hostdefault');

  readonly getIndex = this.hostdefaults.index<HostdefaultListAnswer>;
  readonly delete = this.hostdefaults.delete;

  /** The server names the record now in the singular, now in the plural. */
  getEdit(id: ObjectId): Observable<HostdefaultRecord> {
    return this.hostdefaults
      .one<{ hostdefault?: HostdefaultRecord; hostdefaults?: HostdefaultRecord }>(id)
      .pipe(map(({ hostdefault, hostdefaults }) => (hostdefault ?? hostdefaults)!));
  }

  createHostdefault(record: HostdefaultRecord): Observable<WriteResult<Saved>> {
    return this.hostdefaults.add<HostdefaultRecord, { hostdefault: Saved }>(record).pipe(savedMember('hostdefault'));
  }

  edit(record: HostdefaultRecord): Observable<WriteResult<Saved>> {
    return this.hostdefaults.edit<HostdefaultRecord, { hostdefaults: Saved }>(record).pipe(savedMember('hostdefaults'));
  }

  loadElements(containerId: ObjectId | null): Observable<HostdefaultElements> {
    return this.requests.read(
      serverPath('/import_module/host_defaults/loadElementsByContainerId/:id.json', containerId),
    );
  }
}
