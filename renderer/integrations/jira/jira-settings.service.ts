import { inject, Injectable } from '@angular/core';
import { map, Observable } from 'rxjs';
import { valuesOf } from '../../shared/records';
import { savedMember, serverPathOfKey, ServerRequests, WriteResult } from '../../shared/requests';
import type { JiraConnection, JiraProjectDetails, JiraProjectsAnswer, JiraSettings } from './jira.records';

const controller = '/jira_module/JiraSettings';

@Injectable({ providedIn: 'root' })
export class JiraSettingsService {
  private readonly requests = inject(ServerRequests);

  getJiraSettings(): Observable<JiraSettings> {
    return this.requests
      .read<{ settings: { JiraSettings: JiraSettings } }>(
        `${controller}/index.json`,
        {},
        { expects: ['settings.JiraSettings'] },
      )
      .pipe(map(({ settings }) => settings.JiraSettings));
  }

  loadProjects(connection: JiraConnection): Observable<JiraProjectsAnswer> {
    return this.requests
      .send<JiraProjectsAnswer>(`${controller}/loadProjects.json`, connection, {}, { expects: ['projects'] })
      .pipe(map((answer) => ({ ...answer, projects: valuesOf(answer.projects) })));
  }

  loadProjectDetails(connection: JiraConnection, projectKey: string): Observable<JiraProjectDetails> {
    const path = serverPathOfKey(`${controller}/loadProjectDetails/:key.json`, projectKey);
    return this.requests.send(path, connection, {}, { expects: ['details.issueTypes'] });
  }

  updateJiraSettings(JiraSettings: JiraSettings): Observable<WriteResult<unknown>> {
    return this.requests
      .write<{ settings: unknown }>(`${controller}/index.json`, { JiraSettings }, {})
      .pipe(savedMember('settings'));
  }
}
