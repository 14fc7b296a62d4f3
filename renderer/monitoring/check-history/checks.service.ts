import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { ObjectId, QueryParameters, serverPath, ServerRequests } from '../../shared/requests';
import type { CheckListAnswer } from './check-history.records';

@Injectable({ providedIn: 'root' })
export class HostchecksService {
  private readonly requests = inject(ServerRequests);

  getHostchecksIndex(id: ObjectId, parameters: QueryParameters): Observable<CheckListAnswer> {
    return this.requests.read(serverPath('/hostchecks/index/:id.json', id), parameters, {
      expects: ['all_hostchecks'],
    });
  }
}

@Injectable({ providedIn: 'root' })
export class ServicechecksService {
  private readonly requests = inject(ServerRequests);

  getServicechecksIndex(id: ObjectId, parameters: QueryParameters): Observable<CheckListAnswer> {
    return this.requests.read(serverPath('/servicechecks/index/:id.json', id), parameters, {
      expects: ['all_servicechecks'],
    });
  }
}
