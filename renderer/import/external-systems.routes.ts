import type { Routes } from '@angular/router';

export const externalSystemRoutes: Routes = [];
