import { inject } from '@angular/core';
import { Router, Routes } from '@angular/router';
import { AuthService } from '../../shared/session/auth.service';
import { firstPage } from './start.service';

/** "Home". When the client starts, the page stays empty until the sign-in has decided where to go. */
export const homeRoutes: Routes = [
  {
    path: '',
    canActivate: [() => !inject(AuthService).isAuthenticated || inject(Router).parseUrl(firstPage)],
    children: [],
  },
];
