import type { Routes } from '@angular/router';

export const monitoringRoutes: Routes = [];
