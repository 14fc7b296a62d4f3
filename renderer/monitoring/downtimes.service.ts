import { inject, Injectable } from '@angular/core';
import { map, Observable } from 'rxjs';
import { asRecord } from '../shared/records';
import { serverPath, ServerRequests } from '../shared/requests';
import type { ObjectKind } from '../shared/states';
import type { DowntimeDetails } from './downtimes.records';

@Injectable({ providedIn: 'root' })
export class DowntimesService {
  private readonly requests = inject(ServerRequests);

  getDowntimeTooltipDetails(
    id: number | string,
    type: ObjectKind['controller'],
  ): Observable<DowntimeDetails | undefined> {
    return this.requests
      .read<{ downtime: DowntimeDetails | [] }>(
        serverPath(`/${type}/browser/:id.json`, id),
        { angular: true, disableGlobalLoader: true },
        { background: true },
      )
      .pipe(map(({ downtime }) => asRecord(downtime)));
  }
}
