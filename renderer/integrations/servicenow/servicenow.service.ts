import { inject, Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { serverPath, ServerRequests, WriteResult } from '../../shared/requests';
import type { SettingsRecord } from '../settings/integration-settings';
import type { IncidentAnswer, IncidentSettings } from './servicenow.records';

const controller = '/servicenow_module/servicenow_settings';

@Injectable({ providedIn: 'root' })
export class ServicenowService {
  private readonly requests = inject(ServerRequests);

  getServicenowSettingsIndex(): Observable<{ servicenowSettings: SettingsRecord }> {
    return this.requests.read(`${controller}/index.json`, undefined, { expects: ['servicenowSettings'] });
  }

  updateServicenowSettings(settings: SettingsRecord): Observable<WriteResult<unknown>> {
    return this.requests.write(`${controller}/index.json`, settings);
  }

  getHostspecificSettings(hostUuid: string): Observable<IncidentAnswer> {
    return this.requests.read(serverPath(`${controller}/hostspecific/:uuid.json`, hostUuid));
  }

  getServicespecificSettings(serviceUuid: string): Observable<IncidentAnswer> {
    return this.requests.read(serverPath(`${controller}/servicespecific/:uuid.json`, serviceUuid));
  }

  saveHostspecificSettings(ServicenowHostspecificSettings: IncidentSettings): Observable<WriteResult<{ id: number }>> {
    return this.requests.write(`${controller}/hostspecific.json`, { ServicenowHostspecificSettings });
  }

  saveServicespecificSettings(
    ServicenowServicespecificSettings: IncidentSettings,
  ): Observable<WriteResult<{ id: number }>> {
    return this.requests.write(`${controller}/servicespecific.json`, { ServicenowServicespecificSettings });
  }
}
