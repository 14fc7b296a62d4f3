import type { Routes } from '@angular/router';

const healthUserForm = () =>
  import('./system-health-users/system-health-users-edit.component').then(
    (unit) => unit.SystemHealthUsersEditComponent,
  );

export const administrationRoutes: Routes = [
  {
    path: 'systemHealthUsers/index',
    loadComponent: () =>
      import('./system-health-users/system-health-users-index.component').then(
        (unit) => unit.SystemHealthUsersIndexComponent,
      ),
  },
  { path: 'systemHealthUsers/add', loadComponent: healthUserForm },
  { path: 'systemHealthUsers/edit/:id', loadComponent: healthUserForm },
  {
    path: 'systemfailures/index',
    loadComponent: () =>
      import('./systemfailures/systemfailures-index.component').then((unit) => unit.SystemfailuresIndexComponent),
  },
  {
    path: 'systemfailures/add',
    loadComponent: () =>
      import('./systemfailures/systemfailures-add.component').then((unit) => unit.SystemfailuresAddComponent),
  },
  {
    path: 'documentations/view/:uuid/:type',
    loadComponent: () =>
      import('./documentations/documentations-view.component').then((unit) => unit.DocumentationsViewComponent),
  },
  {
    path: 'documentations/edit/:uuid/:type',
    loadComponent: () =>
      import('./documentations/documentations-edit.component').then((unit) => unit.DocumentationsEditComponent),
  },
  {
    path: 'documentations/wiki',
    loadComponent: () =>
      import('./documentations/documentations-wiki.component').then((unit) => unit.DocumentationsWikiComponent),
  },
];
