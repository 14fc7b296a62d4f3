import type { Routes } from '@angular/router';

export const hostRoutes: Routes = [
  {
    path: 'hosts/disabled',
    loadComponent: () =>
      import('./hosts-disabled/hosts-disabled.component').then((unit) => unit.HostsDisabledComponent),
  },
  {
    path: 'deletedHosts/index',
    loadComponent: () =>
      import('./deleted-hosts/deleted-hosts-index.component').then((unit) => unit.DeletedHostsIndexComponent),
  },
];
