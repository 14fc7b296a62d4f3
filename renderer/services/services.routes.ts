import type { Routes } from '@angular/router';

export const serviceRoutes: Routes = [];
