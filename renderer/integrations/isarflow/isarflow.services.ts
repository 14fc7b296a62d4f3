import { inject, Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import {
  angular,
  ControllerRequests,
  savedMember,
  serverPath,
  ServerRequests,
  WriteResult,
} from '../../shared/requests';
import type { SettingsRecord } from '../settings/integration-settings';
import type { IsarFlowHostsAnswer, IsarFlowInterface, IsarFlowInterfaceAnswer } from './isarflow.records';

const hosts = '/isarflow_module/isarflow_hosts';
const settings = '/isarflow_module/isarflow_settings/index.json';

@Injectable({ providedIn: 'root' })
export class IsarFlowHostsService {
  private readonly requests = inject(ServerRequests);
  readonly getIndex = new ControllerRequests(hosts.slice(1), 'IsarflowHost').index<IsarFlowHostsAnswer>;

  getIsarFlowHostInformation(
    hostId: number,
  ): Observable<{ isarflowHost: { isarflow_interfaces: readonly IsarFlowInterface[] } }> {
    const path = serverPath(`${hosts}/isarFlowHostInformation/:id.json`, hostId);
    return this.requests.read(path, angular, { expects: ['isarflowHost'] });
  }

  /** With the addresses of the interface's reports about the last so many seconds. */
  loadInterfaceInformation(interfaceId: number, duration: number): Observable<IsarFlowInterfaceAnswer> {
    const path = serverPath(`${hosts}/loadInterfaceInformation/:id.json`, interfaceId);
    return this.requests.read(path, { ...angular, duration }, { expects: ['isarFlowInterfaceInformation', 'urls'] });
  }
}

@Injectable({ providedIn: 'root' })
export class IsarFlowSettingsService {
  private readonly requests = inject(ServerRequests);

  loadIsarFlowSettings(): Observable<{ isarflowSettings: SettingsRecord }> {
    return this.requests.read(settings, angular, { expects: ['isarflowSettings'] });
  }

  saveIsarFlowSettings(record: SettingsRecord): Observable<WriteResult<SettingsRecord>> {
    return this.requests
      .write<{ isarflowSettings: SettingsRecord }>(settings, record)
      .pipe(savedMember('isarflowSettings'));
  }
}
