import { inject, Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import type { Option } from '../../shared/records';
import {
  ControllerRequests,
  ObjectId,
  savedMember,
  serverPath,
  ServerRequests,
  WriteResult,
} from '../../shared/requests';
import type { HealthSwitches, SystemHealthUserAnswer, SystemHealthUsersAnswer } from './system-health-users.records';

/** Who is told when the monitoring system itself is unwell. */
@Injectable({ providedIn: 'root' })
export class SystemHealthUsersService {
  private readonly requests = inject(ServerRequests);
  private readonly users = new ControllerRequests('systemHealthUsers', 'SystemHealthUser');

  readonly getIndex = this.users.index<SystemHealthUsersAnswer>;
  readonly delete = this.users.delete;

  getEdit(id: ObjectId): Observable<SystemHealthUserAnswer> {
    return this.users.one(id, 'edit', { expects: ['systemHealthUser', 'user'] });
  }

  loadUsers(): Observable<{ users: Option[] }> {
    return this.requests.read('/systemHealthUsers/loadUsers.json');
  }

  /** Goes as it is, without its model's name around it. */
  updateSystemHealthUser(post: {
    id: number;
    SystemHealthUser: object;
    User: object;
  }): Observable<WriteResult<unknown>> {
    return this.requests.write(serverPath('/systemHealthUsers/edit/:id.json', post.id), post);
  }

  createSystemHealthUsers(
    SystemHealthUser: HealthSwitches & { user_ids: readonly number[] },
  ): Observable<WriteResult<{ id: number }>> {
    return this.requests
      .write<{ systemHealthUser: { id: number } }>('/systemHealthUsers/add.json', { SystemHealthUser })
      .pipe(savedMember('systemHealthUser'));
  }
}
