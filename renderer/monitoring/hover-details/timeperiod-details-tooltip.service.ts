import { inject, Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { angular, serverPath, ServerRequests } from '../../shared/requests';
import type { TimeperiodDetails } from './week';

@Injectable({ providedIn: 'root' })
export class TimeperiodDetailsTooltipService {
  private readonly requests = inject(ServerRequests);

  loadTimeperiodDetails(id: number | string): Observable<{ timeperiod: TimeperiodDetails }> {
    return this.requests.read(serverPath('/timeperiods/viewDetails/:id.json', id), angular, { manner: 'background' });
  }
}
