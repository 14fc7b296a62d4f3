import { inject, Injectable } from '@angular/core';
import { map, Observable } from 'rxjs';
import { asRecord } from '../shared/records';
import { serverPath, ServerRequests } from '../shared/requests';
import type { ObjectKind } from '../shared/states';
import type { AcknowledgementDetails } from './acknowledgements.records';

@Injectable({ providedIn: 'root' })
export class AcknowledgementsService {
  private readonly requests = inject(ServerRequests);

  getAcknowledgementTooltipDetails(
    id: number | string,
    type: ObjectKind['controller'],
  ): Observable<AcknowledgementDetails | undefined> {
    return this.requests
      .read<{ acknowledgement: AcknowledgementDetails | [] }>(
        serverPath(`/${type}/browser/:id.json`, id),
        { angular: true, disableGlobalLoader: true },
        { background: true },
      )
      .pipe(map(({ acknowledgement }) => asRecord(acknowledgement)));
  }
}
