import type { Routes } from '@angular/router';

const usedBy = () => import('./autoreports/autoreport-used-by.component');

const stepOne = () =>
  import('./autoreports/step-one/autoreport-edit-step-one.component').then(
    (unit) => unit.AutoreportEditStepOneComponent,
  );

const stepTwo = () =>
  import('./autoreports/step-two/autoreport-edit-step-two.component').then(
    (unit) => unit.AutoreportEditStepTwoComponent,
  );

export const autoreportRoutes: Routes = [
  {
    path: 'autoreport_module/autoreports/index',
    loadComponent: () =>
      import('./autoreports/autoreport-index.component').then((unit) => unit.AutoreportIndexComponent),
  },
  { path: 'autoreport_module/autoreports/addStepOne', loadComponent: stepOne },
  { path: 'autoreport_module/autoreports/editStepOne/:id', loadComponent: stepOne },
  { path: 'autoreport_module/autoreports/addStepTwo/:id', data: { isNew: true }, loadComponent: stepTwo },
  { path: 'autoreport_module/autoreports/editStepTwo/:id', loadComponent: stepTwo },
  {
    path: 'autoreport_module/autoreports/editStepThree/:id',
    loadComponent: () =>
      import('./autoreports/step-three/autoreport-edit-step-three.component').then(
        (unit) => unit.AutoreportEditStepThreeComponent,
      ),
  },
  {
    path: 'autoreport_module/autoreports/generate/:id',
    loadComponent: () =>
      import('./autoreports/generate/autoreport-generate.component').then((unit) => unit.AutoreportGenerateComponent),
  },
  {
    path: 'autoreport_module/autoreports/hostUsedBy/:id',
    loadComponent: () => usedBy().then((unit) => unit.AutoreportHostUsedByComponent),
  },
  {
    path: 'autoreport_module/autoreports/serviceUsedBy/:id',
    loadComponent: () => usedBy().then((unit) => unit.AutoreportServiceUsedByComponent),
  },
  {
    path: 'autoreport_module/autoreport_settings/index',
    loadComponent: () =>
      import('./autoreports/settings/autoreport-settings-index.component').then(
        (unit) => unit.AutoreportSettingsIndexComponent,
      ),
  },
];
