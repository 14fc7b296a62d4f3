import type { Routes } from '@angular/router';

export const slaRoutes: Routes = [
  {
    path: 'sla_module/slas/generate/:id',
    loadComponent: () =>
      import('./slas/slas-generate/slas-generate.component').then((unit) => unit.SlasGenerateComponent),
  },
];
