import type { Routes } from '@angular/router';

export const grafanaRoutes: Routes = [];
