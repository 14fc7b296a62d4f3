import type { Routes } from '@angular/router';

export const resourceRoutes: Routes = [];
