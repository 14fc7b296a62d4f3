import type { Routes } from '@angular/router';

export const dashboardRoutes: Routes = [
  {
    path: 'dashboards/index',
    loadComponent: () =>
      import('./dashboards-index/dashboards-index.component').then((unit) => unit.DashboardsIndexComponent),
  },
];
