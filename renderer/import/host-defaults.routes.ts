import type { Routes } from '@angular/router';

const hostDefaultsForm = () =>
  import('./host-defaults/host-defaults-edit.component').then((unit) => unit.HostdefaultsEditComponent);

export const hostDefaultRoutes: Routes = [
  {
    path: 'import_module/HostDefaults/index',
    loadComponent: () =>
      import('./host-defaults/host-defaults-index.component').then((unit) => unit.HostdefaultsIndexComponent),
  },
  { path: 'import_module/HostDefaults/add', loadComponent: hostDefaultsForm },
  { path: 'import_module/HostDefaults/edit/:id', loadComponent: hostDefaultsForm },
  {
    path: 'import_module/import_changelogs/index',
    loadComponent: () =>
      import('./changelogs/import-changelogs-index.component').then((unit) => unit.ImportChangelogsIndexComponent),
  },
  {
    path: 'import_module/import_changelogs/entity/:type/:id',
    loadComponent: () =>
      import('./changelogs/import-changelogs-entity.component').then((unit) => unit.ImportChangelogsEntityComponent),
  },
  {
    path: 'import_module/configurationitems/export',
    loadComponent: () =>
      import('./configuration-items/configuration-items-export.component').then(
        (unit) => unit.ConfigurationitemsExportComponent,
      ),
  },
  {
    path: 'import_module/configurationitems/import',
    loadComponent: () =>
      import('./configuration-items/configuration-items-import.component').then(
        (unit) => unit.ConfigurationitemsImportComponent,
      ),
  },
];
