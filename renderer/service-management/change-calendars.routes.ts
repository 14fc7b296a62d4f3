import type { Routes } from '@angular/router';

export const changeCalendarRoutes: Routes = [];
