import type { Routes } from '@angular/router';

export const prometheusRoutes: Routes = [];
