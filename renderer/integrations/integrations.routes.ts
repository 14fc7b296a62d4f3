import type { Routes } from '@angular/router';

const pagingAndChat = () => import('./paging-and-chat/paging-and-chat.screens');

export const integrationRoutes: Routes = [
  {
    path: 'jira_module/jira_settings/index',
    loadComponent: () => import('./jira/jira-settings-index.component').then((unit) => unit.JiraSettingsIndexComponent),
  },
  { path: 'pagerduty_module/settings/edit', loadComponent: async () => (await pagingAndChat()).SettingsEditComponent },
  {
    path: 'slack_module/slack_settings/index',
    loadComponent: async () => (await pagingAndChat()).SlackSettingsIndexComponent,
  },
  {
    path: 'msteams_module/msteamssettings/index',
    loadComponent: async () => (await pagingAndChat()).MsteamssettingsIndexComponent,
  },
  {
    path: 'mattermost_module/MattermostSettings/index',
    loadComponent: async () => (await pagingAndChat()).MattermostSettingsIndexComponent,
  },
  {
    path: 'servicenow_module/servicenow_settings/index',
    loadComponent: () =>
      import('./servicenow/servicenow-settings-index.component').then((unit) => unit.ServicenowSettingsIndexComponent),
  },
  {
    path: 'isarflow_module/isarflow_settings/index',
    loadComponent: () =>
      import('./isarflow/isar-flow-settings-index.component').then((unit) => unit.IsarFlowSettingsIndexComponent),
  },
  {
    path: 'isarflow_module/isarflow_hosts/index',
    loadComponent: () =>
      import('./isarflow/isar-flow-hosts-index.component').then((unit) => unit.IsarFlowHostsIndexComponent),
  },
];
