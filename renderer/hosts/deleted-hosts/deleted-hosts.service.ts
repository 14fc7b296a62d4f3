import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import type { ListAnswer, ListParameters } from '../../shared/lists';
import { ServerRequests } from '../../shared/requests';

export interface DeletedHostRow {
  DeletedHost: { name: string; uuid: string; created: string; perfdataDeleted: boolean };
}

export interface DeletedHostsAnswer extends ListAnswer {
  deletedHosts: DeletedHostRow[];
}

export const DeletedHostListParams = (): ListParameters => ({
  angular: true,
  scroll: true,
  sort: 'DeletedHosts.created',
  page: 1,
  direction: 'desc',
  'filter[DeletedHosts.name]': '',
  'filter[DeletedHosts.name_regex]': false,
});

@Injectable({ providedIn: 'root' })
export class DeletedHostsService {
  private readonly requests = inject(ServerRequests);

  getIndex(parameters: ListParameters): Observable<DeletedHostsAnswer> {
    return this.requests.read('/deletedHosts/index.json', parameters);
  }
}
