import { inject, Injectable } from '@angular/core';
import { map, Observable } from 'rxjs';
import { ControllerRequests, serverPath, serverPathOfKey, ServerRequests, WriteResult } from '../../shared/requests';
import type { DescribedConfiguration } from '../shared/described-fields/described-fields.records';
import type { ExternalMonitoringListAnswer, ExternalMonitoringRecord } from './external-monitorings.records';

/** The one client of the server's external monitorings controller. */
@Injectable({ providedIn: 'root' })
export class ExternalMonitoringsService {
  private readonly requests = inject(ServerRequests);
  private readonly monitorings = new ControllerRequests('import_module/external_monitorings', 'ExternalMonitoring');

  readonly getIndex = this.monitorings.index<ExternalMonitoringListAnswer>;
  readonly getEdit = this.monitorings.one<{ externalMonitoring: ExternalMonitoringRecord }>;
  readonly delete = this.monitorings.delete;

  loadConfig(systemType: string): Observable<DescribedConfiguration> {
    return this.requests.send(
      serverPathOfKey('/import_module/external_monitorings/loadConfigFieldsBySystemType/:key.json', systemType),
    );
  }

  createExternalMonitoring(record: ExternalMonitoringRecord): Observable<WriteResult<{ id: number }>> {
    return this.save('/import_module/external_monitorings/add.json', record);
  }

  edit(record: ExternalMonitoringRecord): Observable<WriteResult<{ id: number }>> {
    return this.save(serverPath('/import_module/external_monitorings/edit/:id.json', record.id), record);
  }

  private save(path: string | null, record: ExternalMonitoringRecord): Observable<WriteResult<{ id: number }>> {
    return this.requests
      .write<{ externalMonitoring: { id: number } }>(path, record)
      .pipe(map((result) => (result.success ? { success: true, data: result.data.externalMonitoring } : result)));
  }
}
