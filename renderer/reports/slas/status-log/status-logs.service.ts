import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { ObjectId, QueryParameters, serverPath, ServerRequests } from '../../../shared/requests';
import type { HostsLogAnswer, ServicesLogAnswer } from './status-logs.records';

@Injectable({ providedIn: 'root' })
export class SlaAvailabilityStatusHostsLogService {
  private readonly requests = inject(ServerRequests);

  getIndex(hostId: ObjectId, parameters: QueryParameters): Observable<HostsLogAnswer> {
    const path = serverPath('/sla_module/sla_availability_status_hosts_log/index/:id.json', hostId);
    return this.requests.read(path, parameters);
  }
}

@Injectable({ providedIn: 'root' })
export class SlaAvailabilityStatusServicesLogService {
  private readonly requests = inject(ServerRequests);

  getIndex(serviceId: ObjectId, parameters: QueryParameters): Observable<ServicesLogAnswer> {
    const path = serverPath('/sla_module/sla_availability_status_services_log/index/:id.json', serviceId);
    return this.requests.read(path, parameters);
  }
}
