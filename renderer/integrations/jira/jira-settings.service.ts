import { inject, Injectable } from '@angular/core';
import { map, Observable } from 'rxjs';
import { savedMember, serverPathOfKey, ServerRequests, WriteResult } from '../../shared/requests';
import type { JiraConnection, JiraProjectDetails, JiraProjectsAnswer, JiraSettings } from './jira.records';

const controller = '/jira_module/JiraSettings';

@Injectable({ providedIn: 'root' })
export class JiraSettingsService {
  private readonly requests = inject(ServerRequests);

  getJiraSettings(): Observable<JiraSettings> {
    return this.requests
      .read<{ settings: { JiraSettings: JiraSettings } }>(`${controller}/index.json`, {}, { expects: ['settings'] })
      .pipe(map(({ settings }) => settings.JiraSettings));
  }

  loadProjects(connection: JiraConnection): Observable<JiraProjectsAnswer> {
    return this.requests.send(`${controller}/loadProjects.json`, connection, {}, { expects: ['projects'] });
  }

  loadProjectDetails(connection: JiraConnection, projectKey: string): Observable<JiraProjectDetails> {
    return this.requests.send(
      serverPathOfKey(`${controller}/loadProjectDetails/:key.json`, projectKey),
      connection,
      {},
      { expects: ['details.issueTypes'] },
    );
  }

  updateJiraSettings(JiraSettings: JiraSettings): Observable<WriteResult<unknown>> {
    return this.requests
      .write<{ settings: unknown }>(`${controller}/index.json`, { JiraSettings }, {})
      .pipe(savedMember('settings'));
  }
}
