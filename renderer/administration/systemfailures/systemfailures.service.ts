import { inject, Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { angular, ControllerRequests, ServerRequests } from '../../shared/requests';
import type { SystemfailureDefaults, SystemfailureRecord, SystemfailuresAnswer } from './systemfailures.records';

/** Outages of the monitoring server itself, which reports leave out. */
@Injectable({ providedIn: 'root' })
export class SystemfailuresService {
  private readonly requests = inject(ServerRequests);
  private readonly failures = new ControllerRequests('systemfailures', 'Systemfailure');

  readonly getIndex = this.failures.index<SystemfailuresAnswer>;
  readonly delete = this.failures.delete;
  readonly createSystemfailure = this.failures.add<SystemfailureRecord, unknown>;

  loadDefaults(): Observable<SystemfailureDefaults> {
    return this.requests.read('/angular/getDowntimeData.json', angular, {
      expects: ['defaultValues', 'author.fullname'],
    });
  }
}
