import type { Routes } from '@angular/router';

export const satelliteRoutes: Routes = [];
