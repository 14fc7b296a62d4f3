import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { ObjectId, QueryParameters, serverPath, ServerRequests, WriteResult } from '../../../shared/requests';
import type { AssignToHostsAnswer, MappedHostsAnswer, SentMappingRule } from './host-mapping-rules.records';

/** The one client of the server's rules that give hosts their agreement. */
@Injectable({ providedIn: 'root' })
export class HostMappingRulesService {
  private readonly requests = inject(ServerRequests);

  loadAssignToHosts(slaId: ObjectId): Observable<AssignToHostsAnswer> {
    return this.requests.read(serverPath('/sla_module/host_mapping_rules/assignToHosts/:id.json', slaId));
  }

  loadHosts(parameters: QueryParameters): Observable<MappedHostsAnswer> {
    return this.requests.read('/sla_module/host_mapping_rules/loadHostsBySlaId.json', parameters);
  }

  assignToHosts(rule: SentMappingRule, slaId: ObjectId): Observable<WriteResult<unknown>> {
    return this.requests.write(serverPath('/sla_module/host_mapping_rules/assignToHosts/:id.json', slaId), rule);
  }
}
