import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { ControllerRequests, ObjectId, serverPath, ServerRequests } from '../../shared/requests';
import type { AlertRulesAnswer } from './prometheus.records';

/** The one client of the server's alert rules controller. */
@Injectable({ providedIn: 'root' })
export class PrometheusAlertRulesService {
  private readonly requests = inject(ServerRequests);

  readonly getIndex = new ControllerRequests('prometheus_module/PrometheusAlertRules', 'PrometheusAlertRule')
    .index<AlertRulesAnswer>;

  /** A rule goes with its service. */
  delete({ id }: { id: ObjectId }): Observable<unknown> {
    return this.requests.send(serverPath('/services/delete/:id.json', id));
  }
}
