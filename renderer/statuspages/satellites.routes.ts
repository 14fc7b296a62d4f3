import type { Routes } from '@angular/router';

export const satelliteRoutes: Routes = [
  {
    path: 'distribute_module/satellites/index',
    loadComponent: () =>
      import('./satellites/satellites-index.component').then((unit) => unit.SatellitesIndexComponent),
  },
  {
    path: 'distribute_module/satellites/usedBy/:satelliteId',
    loadComponent: () =>
      import('./satellites/satellites-used-by.component').then((unit) => unit.SatellitesUsedByComponent),
  },
];
