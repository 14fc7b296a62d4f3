import type { Routes } from '@angular/router';

export const hostDefaultRoutes: Routes = [];
