import type { Routes } from '@angular/router';

export const integrationRoutes: Routes = [];
