import { inject, Injectable } from '@angular/core';
import { map, Observable } from 'rxjs';
import { ControllerRequests, ObjectId, QueryParameters, serverPath, ServerRequests } from '../../shared/requests';
import type {
  ResourcegroupListAnswer,
  ResourcegroupRecord,
  ResourcegroupUsedBy,
  ScmNotificationAnswer,
} from './resourcegroups.records';

@Injectable({ providedIn: 'root' })
export class ResourcegroupsService {
  private readonly requests = inject(ServerRequests);
  private readonly resourcegroups = new ControllerRequests('scm_module/resourcegroups', 'Resourcegroup');

  readonly getResourcegroups = this.resourcegroups.index<ResourcegroupListAnswer>;
  readonly getEdit = this.resourcegroups.one<{ resourcegroup: { Resourcegroup: ResourcegroupRecord } }>;
  readonly createResourcegroup = this.resourcegroups.add<ResourcegroupRecord>;
  readonly edit = this.resourcegroups.edit<ResourcegroupRecord>;
  readonly delete = this.resourcegroups.delete;

  usedBy(id: ObjectId): Observable<ResourcegroupUsedBy> {
    return this.resourcegroups
      .usedBy<{ resourcegroupWithRelations: ResourcegroupUsedBy }>(id)
      .pipe(map(({ resourcegroupWithRelations }) => resourcegroupWithRelations));
  }

  getNotifications(id: ObjectId, parameters: QueryParameters): Observable<ScmNotificationAnswer> {
    return this.requests.read(serverPath('/scm_module/resourcegroups/notifications/:id.json', id), parameters);
  }
}
