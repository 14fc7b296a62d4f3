import { inject, Injectable } from '@angular/core';
import { map, Observable } from 'rxjs';
import { asRecord } from '../../shared/records';
import type { AcknowledgementListAnswer } from '../../operations/acknowledgements/acknowledgement-history.records';
import { ObjectId, QueryParameters, serverPath, ServerRequests } from '../../shared/requests';
import type { ObjectKind } from '../states';
import type { AcknowledgementDetails, AcknowledgementItem } from './acknowledgements.records';

const needed = { expects: ['all_acknowledgements'] };

@Injectable({ providedIn: 'root' })
export class AcknowledgementsService {
  private readonly requests = inject(ServerRequests);

  getAcknowledgementsHost(id: ObjectId, parameters: QueryParameters): Observable<AcknowledgementListAnswer> {
    return this.requests.read(serverPath('/acknowledgements/host/:id.json', id), parameters, needed);
  }

  getAcknowledgementsService(id: ObjectId, parameters: QueryParameters): Observable<AcknowledgementListAnswer> {
    return this.requests.read(serverPath('/acknowledgements/service/:id.json', id), parameters, needed);
  }

  deleteAcknowledgement({ hostId, serviceId }: AcknowledgementItem): Observable<unknown> {
    return this.requests.send('/acknowledgements/delete/.json', { hostId, serviceId }, {});
  }

  getAcknowledgementTooltipDetails(
    id: number | string,
    type: ObjectKind['controller'],
  ): Observable<AcknowledgementDetails | undefined> {
    return this.requests
      .read<{ acknowledgement: AcknowledgementDetails | [] }>(
        serverPath(`/${type}/browser/:id.json`, id),
        { angular: true, disableGlobalLoader: true },
        { manner: 'background' },
      )
      .pipe(map(({ acknowledgement }) => asRecord(acknowledgement)));
  }
}
