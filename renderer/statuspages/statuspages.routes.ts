import type { Routes } from '@angular/router';

export const statuspageRoutes: Routes = [];
