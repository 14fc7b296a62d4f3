import type { Routes } from '@angular/router';

export const slaRoutes: Routes = [];
