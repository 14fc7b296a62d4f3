import type { Routes } from '@angular/router';

export const eventcorrelationRoutes: Routes = [];
