import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import type { ChangelogAnswer } from '../../shared/changelog';
import { QueryParameters, ServerRequests } from '../../shared/requests';

@Injectable({ providedIn: 'root' })
export class ScmChangelogsService {
  private readonly requests = inject(ServerRequests);

  getIndex(parameters: QueryParameters): Observable<ChangelogAnswer> {
    return this.requests.read('/scm_module/scm_changelogs/index.json', parameters);
  }

  /** The same list; the parameters name the object. */
  getEntity(parameters: QueryParameters): Observable<ChangelogAnswer> {
    return this.getIndex(parameters);
  }
}
