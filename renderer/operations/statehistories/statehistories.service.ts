import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { ObjectId, QueryParameters, serverPath, ServerRequests } from '../../shared/requests';
import type { StatehistoryAnswer } from './statehistories.records';

const needed = { expects: ['all_statehistories'] };

@Injectable({ providedIn: 'root' })
export class StatehistoryService {
  private readonly requests = inject(ServerRequests);

  getStatehistoryHost(id: ObjectId, parameters: QueryParameters): Observable<StatehistoryAnswer> {
    return this.requests.read(serverPath('/statehistories/host/:id.json', id), parameters, needed);
  }

  getStatehistoryService(id: ObjectId, parameters: QueryParameters): Observable<StatehistoryAnswer> {
    return this.requests.read(serverPath('/statehistories/service/:id.json', id), parameters, needed);
  }
}
