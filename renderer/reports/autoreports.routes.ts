import type { Routes } from '@angular/router';

export const autoreportRoutes: Routes = [];
