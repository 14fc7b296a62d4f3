import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { angular, QueryParameters, ServerRequests, WriteResult } from '../../shared/requests';
import type {
  LocationSummaryAnswer,
  OpenstreetmapAnswer,
  SentOpenstreetmapSetting,
  StoredOpenstreetmapSetting,
} from '../geographic-map.records';

const settingsPath = '/openstreetmap_module/openstreetmap_settings/index.json';

/** The one client of the server's module for the geographic map. */
@Injectable({ providedIn: 'root' })
export class OpenstreetmapService {
  private readonly requests = inject(ServerRequests);

  getIndex(parameters: QueryParameters): Observable<OpenstreetmapAnswer> {
    return this.requests.read('/openstreetmap_module/openstreetmap/index.json', parameters, {
      expects: ['locations', 'locationPoints'],
    });
  }

  getAclAndSettings(): Observable<{ acl: unknown; settings: StoredOpenstreetmapSetting }> {
    return this.requests.read('/openstreetmap_module/openstreetmap/getAclAndSettings.json', angular, {
      expects: ['settings'],
    });
  }

  getSettings(): Observable<{ settings: StoredOpenstreetmapSetting }> {
    return this.requests.read(settingsPath, angular, { expects: ['settings'] });
  }

  setOpenstreetmapSettings(settings: SentOpenstreetmapSetting): Observable<WriteResult<unknown>> {
    return this.requests.write(settingsPath, settings);
  }

  loadOpenstreetMapSumaryState(containerIds: readonly number[]): Observable<LocationSummaryAnswer> {
    return this.requests.read(
      '/openstreetmap_module/openstreetmap/openstreetmapsummary.json',
      { ...angular, disableGlobalLoader: true, 'containerIds[]': containerIds },
      { manner: 'background' },
    );
  }
}
