import type { Routes } from '@angular/router';

/** Pages for the people who build the client. The development build puts the gallery's routes in this file's place. */
export const developmentRoutes: Routes = [];
