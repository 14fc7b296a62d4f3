import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { angular, ServerRequests, WriteResult } from '../../shared/requests';
import type { ScmSettings } from './scm-settings.records';

@Injectable({ providedIn: 'root' })
export class ScmsettingsService {
  private readonly requests = inject(ServerRequests);

  loadScmSettings(): Observable<{ scm_settings: ScmSettings }> {
    return this.requests.read('/scm_module/scm_settings/index.json', angular, { expects: ['scm_settings'] });
  }

  submit(settings: ScmSettings): Observable<WriteResult<unknown>> {
    return this.requests.write('/scm_module/scm_settings/index.json', settings);
  }
}
