import type { Routes } from '@angular/router';
import { mapAddress } from './map-view/rotation';

const mapForm = () => import('./maps-list/maps-edit.component').then((unit) => unit.MapsEditComponent);
const rotationForm = () => import('./rotations/rotations-edit.component').then((unit) => unit.RotationsEditComponent);

export const mapRoutes: Routes = [
  {
    // one route for a map and a rotation, so that full screen keeps what is shown
    matcher: mapAddress,
    data: { keepsScreen: true },
    loadComponent: () => import('./map-view/mapeditors-view.component').then((unit) => unit.MapeditorsViewComponent),
  },
  {
    path: 'map_module/mapeditors/edit/:id',
    loadComponent: () => import('./editor/mapeditors-edit.component').then((unit) => unit.MapeditorsEditComponent),
  },
  {
    path: 'map_module/maps/index',
    loadComponent: () => import('./maps-list/maps-index.component').then((unit) => unit.MapsIndexComponent),
  },
  { path: 'map_module/maps/add', loadComponent: mapForm },
  { path: 'map_module/maps/edit/:id', loadComponent: mapForm },
  {
    path: 'map_module/maps/copy/:ids',
    loadComponent: () => import('./maps-list/maps-copy.component').then((unit) => unit.MapsCopyComponent),
  },
  {
    path: 'map_module/rotations/index',
    loadComponent: () => import('./rotations/rotations-index.component').then((unit) => unit.RotationsIndexComponent),
  },
  { path: 'map_module/rotations/add', loadComponent: rotationForm },
  { path: 'map_module/rotations/edit/:id', loadComponent: rotationForm },
  {
    path: 'openstreetmap_module/openstreetmap/index',
    loadComponent: () =>
      import('./geographic-map/openstreetmap-index.component').then((unit) => unit.OpenstreetmapIndexComponent),
  },
  {
    path: 'openstreetmap_module/openstreetmap_settings/index',
    loadComponent: () =>
      import('./geographic-map/openstreetmap-settings.component').then((unit) => unit.OpenstreetmapSettingsComponent),
  },
];
