import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { ServerRequests, WriteResult } from '../../shared/requests';

/** Members that no field shows go back as they came. */
export interface SlaSettings {
  /** In weeks; a text once it was typed. */
  max_age: number | string;
}

@Injectable({ providedIn: 'root' })
export class SlaSettingsService {
  private readonly requests = inject(ServerRequests);

  loadSlaSettings(): Observable<{ sla_settings: SlaSettings }> {
    return this.requests.read('/sla_module/sla_settings/index.json');
  }

  submit(settings: SlaSettings): Observable<WriteResult<unknown>> {
    return this.requests.write('/sla_module/sla_settings/index.json', settings);
  }
}
