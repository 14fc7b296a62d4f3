import type { Routes } from '@angular/router';

const controller = 'eventcorrelation_module/eventcorrelations';

export const eventcorrelationRoutes: Routes = [
  {
    path: `${controller}/index`,
    loadComponent: () =>
      import('./eventcorrelations-index.component').then((unit) => unit.EventcorrelationsIndexComponent),
  },
  {
    path: `${controller}/add`,
    loadComponent: () => import('./eventcorrelations-add.component').then((unit) => unit.EventcorrelationsAddComponent),
  },
  {
    path: `${controller}/view/:id`,
    loadComponent: () =>
      import('./view/eventcorrelations-view.component').then((unit) => unit.EventcorrelationsViewComponent),
  },
  {
    path: `${controller}/summary_view/:id`,
    loadComponent: () =>
      import('./summary-view/eventcorrelations-summary-view.component').then(
        (unit) => unit.EventcorrelationsSummaryViewComponent,
      ),
  },
  {
    path: `${controller}/editCorrelation/:id`,
    loadComponent: () =>
      import('./edit/eventcorrelations-edit-correlation.component').then(
        (unit) => unit.EventcorrelationsEditCorrelationComponent,
      ),
  },
  {
    path: `${controller}/usedBy/:id`,
    loadComponent: () =>
      import('./used-by/eventcorrelations-used-by.component').then((unit) => unit.EventcorrelationsUsedByComponent),
  },
  {
    path: `${controller}/hostUsedBy/:id`,
    loadComponent: () =>
      import('./used-by/eventcorrelations-host-used-by.component').then(
        (unit) => unit.EventcorrelationsHostUsedByComponent,
      ),
  },
  {
    path: `${controller}/serviceUsedBy/:id`,
    loadComponent: () =>
      import('./used-by/eventcorrelations-service-used-by.component').then(
        (unit) => unit.EventcorrelationsServiceUsedByComponent,
      ),
  },
  {
    path: 'eventcorrelation_module/eventcorrelation_settings/index',
    loadComponent: () =>
      import('./settings/eventcorrelation-settings-index.component').then(
        (unit) => unit.EventcorrelationSettingsIndexComponent,
      ),
  },
];
