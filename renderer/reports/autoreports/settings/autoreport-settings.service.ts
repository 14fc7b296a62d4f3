import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { angular, ServerRequests, WriteResult } from '../../../shared/requests';
import type { AutoreportSettings, AutoreportSettingsAnswer } from '../autoreports.records';

/** The one client of the server's settings for all automatic reports. */
@Injectable({ providedIn: 'root' })
export class AutoreportSettingsService {
  private readonly requests = inject(ServerRequests);

  getSettingsIndex(): Observable<AutoreportSettingsAnswer> {
    return this.requests.read('/autoreport_module/autoreport_settings/indexAngular.json', angular, {
      expects: ['all_autoreport_settings', 'default_autoreport_settings'],
    });
  }

  setSettingsIndex(settings: AutoreportSettings): Observable<WriteResult<unknown>> {
    return this.requests.write('/autoreport_module/autoreport_settings/index.json', settings);
  }
}
