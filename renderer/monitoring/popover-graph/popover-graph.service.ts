import { inject, Injectable } from '@angular/core';
import { map, Observable } from 'rxjs';
import { PerfdataAnswer } from '../../shared/charts/performance-data.records';
import { asLists } from '../../shared/records';
import { QueryParameters, ServerRequests } from '../../shared/requests';

@Injectable({ providedIn: 'root' })
export class PopoverGraphService {
  private readonly requests = inject(ServerRequests);

  /** In the background: a graph stands beside other things, and its refusal must not throw anybody off the page. */
  getPerfdata(parameters: QueryParameters): Observable<PerfdataAnswer> {
    return this.requests
      .read<PerfdataAnswer>('/Graphgenerators/getPerfdataByUuid.json', parameters, { manner: 'background' })
      .pipe(map((answer) => asLists(answer, 'performance_data')));
  }
}
