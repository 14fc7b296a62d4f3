import type { Routes } from '@angular/router';

const chartForm = () =>
  import('./organizational-charts-edit/organizational-charts-edit.component').then(
    (unit) => unit.OrganizationalChartsEditComponent,
  );

export const organizationalchartRoutes: Routes = [
  {
    path: 'organizationalcharts/index',
    loadComponent: () =>
      import('./organizational-charts-index.component').then((unit) => unit.OrganizationalChartsIndexComponent),
  },
  { path: 'organizationalcharts/add', loadComponent: chartForm },
  { path: 'organizationalcharts/edit/:id', loadComponent: chartForm },
  {
    path: 'organizationalcharts/view/:id',
    loadComponent: () =>
      import('./organizational-charts-view.component').then((unit) => unit.OrganizationalChartsViewComponent),
  },
  {
    path: 'organizationalcharts/browserView',
    loadComponent: () =>
      import('./organizational-charts-browser-view/organizational-charts-browser-view.component').then(
        (unit) => unit.OrganizationalChartsBrowserViewComponent,
      ),
  },
];
