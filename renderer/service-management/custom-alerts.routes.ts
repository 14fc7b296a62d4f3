import type { Routes } from '@angular/router';

export const customAlertRoutes: Routes = [];
