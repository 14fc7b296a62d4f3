import type { Routes } from '@angular/router';

export const browserRoutes: Routes = [
  {
    path: 'browsers/index',
    loadComponent: () =>
      import('./browsers-index/browsers-index.component').then((unit) => unit.BrowsersIndexComponent),
  },
];
