import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import type { StatusDetails } from '../../monitoring/monitoring.records';
import { type Area, type PointedAt, ToastDetails } from '../../shared/overlays';
import { ObjectId, serverPath, ServerRequests } from '../../shared/requests';

type CheckStatus = StatusDetails & { humanState?: string };

export interface EvcServicestatusAnswer {
  host: { id: number; name: string; disabled?: boolean | number };
  hoststatus: CheckStatus;
  service: { id: number; servicename: string; description?: string; disabled?: boolean | number };
  servicestatus: CheckStatus & { current_check_attempt?: number; max_check_attempts?: number; perfdata?: string };
  considerStateType: boolean;
}

/** The status of the service that the pointer rests on. Each view provides its own, so that one toast answers it. */
@Injectable()
export class EvcServicestatusToasterService {
  private readonly requests = inject(ServerRequests);
  readonly details = new ToastDetails<EvcServicestatusAnswer>();

  /** Elements name their service: `<div [attr.data-service]="service.id">`. */
  tell({ element, area }: PointedAt): void {
    this.setServiceIdToaster(Number(element.dataset['service']), area);
  }

  setServiceIdToaster(serviceId: number, beside?: Area): void {
    this.details.clear();
    if (serviceId > 0) this.details.ask(this.getServicestatus(serviceId), beside);
  }

  getServicestatus(serviceId: ObjectId): Observable<EvcServicestatusAnswer> {
    const path = serverPath('/eventcorrelation_module/eventcorrelations/getServicestatus/:id.json', serviceId);
    return this.requests.read(path, { angular: true, disableGlobalLoader: true }, { expects: ['host', 'service'] });
  }
}
