import { Component, inject, Injectable } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TranslocoPipe } from '@jsverse/transloco';
import { catchError, EMPTY, map, Observable } from 'rxjs';
import { angular, ServerRequests } from '../shared/requests';

export interface QueryHandler {
  /** The file through which the monitoring engine answers is there. */
  exists: boolean;
  path: string;
  /** The engine runs in a container of its own: its file can't be seen from the server. */
  isContainer: boolean;
}

@Injectable({ providedIn: 'root' })
export class QueryHandlerService {
  private readonly requests = inject(ServerRequests);

  load(): Observable<QueryHandler> {
    return this.requests
      .read<{ QueryHandler: QueryHandler }>('/angular/queryhandler.json', angular, { manner: 'background' })
      .pipe(map((answer) => answer.QueryHandler));
  }
}

/** A warning on top of pages whose states would be old without a running monitoring engine. */
@Component({
  selector: 'vtx-query-handler-checker',
  imports: [TranslocoPipe],
  template: `
    @if (queryHandler(); as handler) {
      @if (!handler.exists && !handler.isContainer) {
        <div class="alert alert-danger" role="alert">
          <h4>
            <i class="fa-solid fa-triangle-exclamation" aria-hidden="true"></i>
            {{ 'Monitoring Engine is not running!' | transloco }}
          </h4>
          {{ 'File {0} does not exists' | transloco: { '0': handler.path } }}
        </div>
      }
    }
  `,
})
export class QueryHandlerCheckerComponent {
  protected readonly queryHandler = toSignal(
    inject(QueryHandlerService)
      .load()
      .pipe(catchError(() => EMPTY)),
  );
}
