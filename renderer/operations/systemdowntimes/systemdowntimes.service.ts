import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import type { DowntimeDefaults } from '../../monitoring/downtimes/downtimes-defaults.service';
import { angular, ObjectId, QueryParameters, serverPath, ServerRequests, WriteResult } from '../../shared/requests';
import type { RecurringDowntimeAnswer, Systemdowntime } from './systemdowntimes.records';

@Injectable({ providedIn: 'root' })
export class SystemdowntimesService {
  private readonly requests = inject(ServerRequests);

  loadDefaults(): Observable<{ defaultValues: DowntimeDefaults }> {
    return this.requests.read('/angular/getDowntimeData.json', angular, { expects: ['defaultValues'] });
  }

  readonly createHostdowntime = (record: Systemdowntime) => this.create('addHostdowntime', record);
  readonly createServicedowntime = (record: Systemdowntime) => this.create('addServicedowntime', record);
  readonly createHostgroupdowntime = (record: Systemdowntime) => this.create('addHostgroupdowntime', record);
  readonly createContainerdowntime = (record: Systemdowntime) => this.create('addContainerdowntime', record);

  readonly getHostSystemdowntimes = (parameters: QueryParameters) => this.list('host', parameters);
  readonly getServiceSystemdowntimes = (parameters: QueryParameters) => this.list('service', parameters);
  readonly getHostgroupSystemdowntimes = (parameters: QueryParameters) => this.list('hostgroup', parameters);
  readonly getNodeSystemdowntimes = (parameters: QueryParameters) => this.list('node', parameters);

  delete({ id }: { id: ObjectId }): Observable<unknown> {
    return this.requests.send(serverPath('/systemdowntimes/delete/:id.json', id));
  }

  private create(action: string, record: Systemdowntime): Observable<WriteResult<unknown>> {
    return this.requests.write(`/systemdowntimes/${action}.json`, { Systemdowntime: record });
  }

  private list(kind: string, parameters: QueryParameters): Observable<RecurringDowntimeAnswer> {
    return this.requests.read(`/systemdowntimes/${kind}.json`, parameters);
  }
}
