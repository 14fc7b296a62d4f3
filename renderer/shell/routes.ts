import type { Routes } from '@angular/router';

/**
 * Every route of the front end. A screen is fetched the first time it is opened. Module routes stand before the core's,
 * so that a module wins on equal paths.
 */
export const moduleRoutes: Routes = [];

export const coreRoutes: Routes = [];

export const routes: Routes = [...moduleRoutes, ...coreRoutes];
