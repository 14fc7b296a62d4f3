import type { Routes } from '@angular/router';

const statuspageForm = () =>
  import('./statuspages/statuspages-edit/statuspages-edit.component').then((unit) => unit.StatuspagesEditComponent);

const groupForm = () =>
  import('./statuspagegroups/statuspagegroups-edit/statuspagegroups-edit.component').then(
    (unit) => unit.StatuspagegroupsEditStepOneComponent,
  );

export const statuspageRoutes: Routes = [
  {
    path: 'statuspages/index',
    loadComponent: () =>
      import('./statuspages/statuspages-index.component').then((unit) => unit.StatuspagesIndexComponent),
  },
  { path: 'statuspages/add', loadComponent: statuspageForm },
  { path: 'statuspages/edit/:id', loadComponent: statuspageForm },
  {
    path: 'statuspages/view/:id',
    loadComponent: () =>
      import('./statuspages/statuspages-view/statuspages-view.component').then((unit) => unit.StatuspagesViewComponent),
  },
  {
    path: 'statuspagegroups/index',
    loadComponent: () =>
      import('./statuspagegroups/statuspagegroups-index.component').then((unit) => unit.StatuspagegroupsIndexComponent),
  },
  { path: 'statuspagegroups/add', loadComponent: groupForm },
  { path: 'statuspagegroups/edit/:id', loadComponent: groupForm },
  {
    path: 'statuspagegroups/editStepTwo/:id',
    loadComponent: () =>
      import('./statuspagegroups/statuspagegroups-edit-step-two/statuspagegroups-edit-step-two.component').then(
        (unit) => unit.StatuspagegroupsEditStepTwoComponent,
      ),
  },
  {
    path: 'statuspagegroups/view/:id',
    loadComponent: () =>
      import('./statuspagegroups/statuspagegroups-view/statuspagegroups-view.component').then(
        (unit) => unit.StatuspagegroupsViewComponent,
      ),
  },
];
