import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { QueryParameters, ServerRequests } from '../../shared/requests';
import type { EventlogAnswer } from './eventlogs.records';

@Injectable({ providedIn: 'root' })
export class EventlogsService {
  private readonly requests = inject(ServerRequests);

  getIndex(parameters: QueryParameters): Observable<EventlogAnswer> {
    return this.requests.read('/eventlogs/index.json', parameters);
  }
}
