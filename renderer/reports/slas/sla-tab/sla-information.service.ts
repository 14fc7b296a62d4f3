import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { ObjectId, serverPath, ServerRequests } from '../../../shared/requests';
import type { SlaHostInformation, SlaServiceInformation } from './sla-information.records';

@Injectable({ providedIn: 'root' })
export class SlaHostInformationElementService {
  private readonly requests = inject(ServerRequests);

  loadSlaHostInformation(hostId: ObjectId): Observable<SlaHostInformation> {
    return this.requests.read(serverPath('/sla_module/Slas/slaHostInformation/:id.json', hostId));
  }
}

@Injectable({ providedIn: 'root' })
export class SlaServiceInformationElementService {
  private readonly requests = inject(ServerRequests);

  loadSlaServiceInformation(serviceId: ObjectId): Observable<SlaServiceInformation> {
    return this.requests.read(serverPath('/sla_module/Slas/slaServiceInformation/:id.json', serviceId));
  }
}
