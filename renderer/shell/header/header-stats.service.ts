import { inject, Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { ServerRequests } from '../../shared/requests';

export interface MenustatsResponse {
  /** Whether the services are counted, too. */
  showstatsinmenu: boolean;
  hoststatusCount: Record<number, number>;
  servicestatusCount: Record<number, number>;
}

@Injectable({ providedIn: 'root' })
export class HeaderStatsService {
  private readonly requests = inject(ServerRequests);

  getMenustats(): Observable<MenustatsResponse> {
    const parameters = { angular: true, disableGlobalLoader: true };
    return this.requests.read('/angular/menustats.json', parameters, { manner: 'by itself' });
  }
}
