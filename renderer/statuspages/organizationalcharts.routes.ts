import type { Routes } from '@angular/router';

export const organizationalchartRoutes: Routes = [];
