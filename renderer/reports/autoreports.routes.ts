import type { Routes } from '@angular/router';

const usedBy = () => import('./autoreports/autoreport-used-by.component');

export const autoreportRoutes: Routes = [
  {
    path: 'autoreport_module/autoreports/index',
    loadComponent: () =>
      import('./autoreports/autoreport-index.component').then((unit) => unit.AutoreportIndexComponent),
  },
  {
    path: 'autoreport_module/autoreports/hostUsedBy/:id',
    loadComponent: () => usedBy().then((unit) => unit.AutoreportHostUsedByComponent),
  },
  {
    path: 'autoreport_module/autoreports/serviceUsedBy/:id',
    loadComponent: () => usedBy().then((unit) => unit.AutoreportServiceUsedByComponent),
  },
  {
    path: 'autoreport_module/autoreport_settings/index',
    loadComponent: () =>
      import('./autoreports/settings/autoreport-settings-index.component').then(
        (unit) => unit.AutoreportSettingsIndexComponent,
      ),
  },
];
