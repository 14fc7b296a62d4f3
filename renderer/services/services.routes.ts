import type { Routes } from '@angular/router';

export const serviceRoutes: Routes = [
  {
    path: 'services/browser/:idOrUuid',
    loadComponent: () =>
      import('./services-browser/services-browser.component').then((unit) => unit.ServicesBrowserComponent),
  },
  {
    path: 'services/usedBy/:id',
    loadComponent: () =>
      import('./services-used-by/services-used-by.component').then((unit) => unit.ServicesUsedByComponent),
  },
];
