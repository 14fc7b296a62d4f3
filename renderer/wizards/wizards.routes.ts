import type { Routes } from '@angular/router';

export const wizardRoutes: Routes = [];
