import type { Routes } from '@angular/router';

/** The gallery: every shared block in all its states. A new section is one line here and one file beside it. */
const sections: Routes = [
  { path: 'selects', loadComponent: () => import('./selects.section').then((unit) => unit.SelectsSection) },
  { path: 'forms', loadComponent: () => import('./forms.section').then((unit) => unit.FormsSection) },
  { path: 'code', loadComponent: () => import('./code.section').then((unit) => unit.CodeSection) },
  { path: 'files', loadComponent: () => import('./files.section').then((unit) => unit.FilesSection) },
  { path: 'states', loadComponent: () => import('./states.section').then((unit) => unit.StatesSection) },
  { path: 'commands', loadComponent: () => import('./commands.section').then((unit) => unit.CommandsSection) },
  { path: 'objects', loadComponent: () => import('./objects.section').then((unit) => unit.ObjectsSection) },
  { path: 'charts', loadComponent: () => import('./charts.section').then((unit) => unit.ChartsSection) },
  { path: 'gauges', loadComponent: () => import('./gauges.section').then((unit) => unit.GaugesSection) },
  { path: 'details', loadComponent: () => import('./details.section').then((unit) => unit.DetailsSection) },
  { path: 'widgets', loadComponent: () => import('./widgets.section').then((unit) => unit.WidgetsSection) },
  { path: 'time', loadComponent: () => import('./time.section').then((unit) => unit.TimeSection) },
  { path: 'benchmark', loadComponent: () => import('./benchmark.section').then((unit) => unit.BenchmarkSection) },
  { path: 'filters', loadComponent: () => import('./filters.section').then((unit) => unit.FiltersSection) },
  { path: 'lists', loadComponent: () => import('./lists.section').then((unit) => unit.ListsSection) },
  { path: 'import', loadComponent: () => import('./import.section').then((unit) => unit.ImportSection) },
  { path: 'texts', loadComponent: () => import('./texts.section').then((unit) => unit.TextsSection) },
];

export const developmentRoutes: Routes = [
  {
    path: 'gallery',
    loadComponent: () => import('./gallery.component').then((unit) => unit.GalleryComponent),
    data: { sections: sections.map((section) => section.path) },
    children: [{ path: '', pathMatch: 'full', redirectTo: 'selects' }, ...sections],
  },
];
