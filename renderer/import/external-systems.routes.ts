import type { Routes } from '@angular/router';

const externalSystemForm = () =>
  import('./external-systems/external-systems-edit/external-systems-edit.component').then(
    (unit) => unit.ExternalSystemsEditComponent,
  );
const externalMonitoringForm = () =>
  import('./external-monitorings/external-monitorings-edit.component').then(
    (unit) => unit.ExternalMonitoringsEditComponent,
  );

export const externalSystemRoutes: Routes = [
  {
    path: 'import_module/ExternalSystems/index',
    loadComponent: () =>
      import('./external-systems/external-systems-index.component').then((unit) => unit.ExternalSystemsIndexComponent),
  },
  { path: 'import_module/ExternalSystems/add', loadComponent: externalSystemForm },
  { path: 'import_module/ExternalSystems/edit/:id', loadComponent: externalSystemForm },
  {
    path: 'import_module/ExternalMonitorings/index',
    loadComponent: () =>
      import('./external-monitorings/external-monitorings-index.component').then(
        (unit) => unit.ExternalMonitoringsIndexComponent,
      ),
  },
  { path: 'import_module/ExternalMonitorings/add', loadComponent: externalMonitoringForm },
  { path: 'import_module/ExternalMonitorings/edit/:id', loadComponent: externalMonitoringForm },
  {
    path: 'import_module/ImportedHostgroups/index',
    loadComponent: () =>
      import('./imported-hostgroups/imported-hostgroups-index.component').then(
        (unit) => unit.ImportedHostgroupsIndexComponent,
      ),
  },
  {
    path: 'import_module/ImportedHostgroups/view/:id',
    loadComponent: () =>
      import('./imported-hostgroups/imported-hostgroups-view.component').then(
        (unit) => unit.ImportedHostgroupsViewComponent,
      ),
  },
  {
    path: 'import_module/ImportedHostgroups/dependencyTree/:id',
    loadComponent: () =>
      import('./imported-hostgroups/imported-hostgroups-dependency-tree.component').then(
        (unit) => unit.ImportedHostgroupsDependencyTreeComponent,
      ),
  },
];
