import type { Routes } from '@angular/router';

const importerForm = () =>
  import('./importers/importers-edit/importers-edit.component').then((unit) => unit.ImportersEditComponent);

export const importerRoutes: Routes = [
  {
    path: 'import_module/importers/index',
    loadComponent: () => import('./importers/importers-index.component').then((unit) => unit.ImportersIndexComponent),
  },
  { path: 'import_module/importers/add', loadComponent: importerForm },
  { path: 'import_module/importers/edit/:id', loadComponent: importerForm },
  {
    path: 'import_module/ImportedHosts/index',
    loadComponent: () =>
      import('./imported-hosts/imported-hosts-index/imported-hosts-index.component').then(
        (unit) => unit.ImportedHostsIndexComponent,
      ),
  },
  {
    path: 'import_module/ImportedHosts/edit/:id',
    loadComponent: () =>
      import('./imported-hosts/imported-hosts-edit.component').then((unit) => unit.ImportedHostsEditComponent),
  },
  {
    path: 'import_module/ImportedFiles/index',
    loadComponent: () =>
      import('./imported-files/imported-files-index.component').then((unit) => unit.ImportedFilesIndexComponent),
  },
  {
    path: 'import_module/ImportedFiles/view/:id',
    loadComponent: () =>
      import('./imported-files/imported-files-view.component').then((unit) => unit.ImportedFilesViewComponent),
  },
];
