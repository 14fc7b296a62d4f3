import { inject, Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { PerfdataAnswer } from '../../shared/charts/performance-data.records';
import { QueryParameters, ServerRequests } from '../../shared/requests';

@Injectable({ providedIn: 'root' })
export class PopoverGraphService {
  private readonly requests = inject(ServerRequests);

  /** In the background: a graph stands beside other things, and its refusal must not throw anybody off the page. */
  getPerfdata(parameters: QueryParameters): Observable<PerfdataAnswer> {
    return this.requests.read('/Graphgenerators/getPerfdataByUuid.json', parameters, { manner: 'background' });
  }
}
