import type { Routes } from '@angular/router';

export const importerRoutes: Routes = [];
