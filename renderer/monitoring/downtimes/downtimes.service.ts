import { inject, Injectable } from '@angular/core';
import { map, Observable } from 'rxjs';
import type { DowntimeListAnswer } from '../../operations/downtimes/downtime-list.records';
import { asRecord } from '../../shared/records';
import { QueryParameters, serverPath, ServerRequests } from '../../shared/requests';
import type { ObjectKind } from '../states';
import type { CancelItem, DowntimeDetails } from './downtimes.records';
import { foldCancelled } from './downtimes.rules';

@Injectable({ providedIn: 'root' })
export class DowntimesService {
  private readonly requests = inject(ServerRequests);

  getHostDowntimes(parameters: QueryParameters): Observable<DowntimeListAnswer> {
    return this.requests.read('/downtimes/host.json', foldCancelled('DowntimeHosts', parameters));
  }

  getServiceDowntimes(parameters: QueryParameters): Observable<DowntimeListAnswer> {
    return this.requests.read('/downtimes/service.json', foldCancelled('DowntimeServices', parameters));
  }

  deleteHostdowntime({ id }: Pick<CancelItem, 'id'>, includeServices: boolean): Observable<unknown> {
    return this.requests.send(serverPath('/downtimes/delete/:id.json', id), { includeServices, type: 'host' });
  }

  deleteServicedowntime({ id }: Pick<CancelItem, 'id'>): Observable<unknown> {
    return this.requests.send(serverPath('/downtimes/delete/:id.json', id), { type: 'service' });
  }

  getDowntimeTooltipDetails(
    id: number | string,
    type: ObjectKind['controller'],
  ): Observable<DowntimeDetails | undefined> {
    return this.requests
      .read<{ downtime: DowntimeDetails | [] }>(
        serverPath(`/${type}/browser/:id.json`, id),
        { angular: true, disableGlobalLoader: true },
        { manner: 'background' },
      )
      .pipe(map(({ downtime }) => asRecord(downtime)));
  }
}
