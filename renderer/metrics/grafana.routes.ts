import type { Routes } from '@angular/router';

const userdashboardForm = () =>
  import('./grafana-userdashboards/grafana-userdashboards-edit.component').then(
    (unit) => unit.GrafanaUserdashboardsEditComponent,
  );

export const grafanaRoutes: Routes = [
  {
    path: 'grafana_module/grafana_userdashboards/index',
    loadComponent: () =>
      import('./grafana-userdashboards/grafana-userdashboards-index.component').then(
        (unit) => unit.GrafanaUserdashboardsIndexComponent,
      ),
  },
  { path: 'grafana_module/grafana_userdashboards/add', loadComponent: userdashboardForm },
  { path: 'grafana_module/grafana_userdashboards/edit/:id', loadComponent: userdashboardForm },
  {
    path: 'grafana_module/grafana_userdashboards/copy/:ids',
    loadComponent: () =>
      import('./grafana-userdashboards/grafana-userdashboards-copy.component').then(
        (unit) => unit.GrafanaUserdashboardsCopyComponent,
      ),
  },
  {
    path: 'grafana_module/grafana_userdashboards/view/:id',
    loadComponent: () =>
      import('./grafana-userdashboards/grafana-userdashboards-view.component').then(
        (unit) => unit.GrafanaUserdashboardsViewComponent,
      ),
  },
  {
    path: 'grafana_module/grafana_userdashboards/editor/:id',
    loadComponent: () =>
      import('./grafana-editor/grafana-userdashboards-editor.component').then(
        (unit) => unit.GrafanaUserdashboardsEditorComponent,
      ),
  },
  {
    path: 'grafana_module/grafana_configuration/index',
    loadComponent: () =>
      import('./grafana-configuration/grafana-configuration-index.component').then(
        (unit) => unit.GrafanaConfigurationIndexComponent,
      ),
  },
];
