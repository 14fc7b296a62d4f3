import { inject, Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { ServerRequests } from '../../shared/requests';
import type { SystemHealthRecord } from './system-health';

@Injectable({ providedIn: 'root' })
export class SystemHealthService {
  private readonly requests = inject(ServerRequests);

  getSystemHealth(): Observable<{ status: SystemHealthRecord }> {
    const parameters = { angular: true, disableGlobalLoader: true };
    return this.requests.read('/angular/system_health.json', parameters, { manner: 'by itself' });
  }
}
