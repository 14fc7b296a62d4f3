import { provideHttpClient, withInterceptorsFromDi, withXhr } from '@angular/common/http';
import { ApplicationConfig, ErrorHandler, provideBrowserGlobalErrorListeners } from '@angular/core';
import { REMOVE_STYLES_ON_COMPONENT_DESTROY } from '@angular/platform-browser';
import { provideRouter, withComponentInputBinding, withPreloading } from '@angular/router';
import { provideOverlays } from '../shared/overlays';
import { provideTranslation } from '../shared/translation/translation';
import { requestPipeline } from './authorisation/interceptors';
import { EverydayScreens } from './everyday-screens';
import { UnexpectedErrors } from './layout/unexpected-errors';
import { failedNavigations, navigationStrategies } from './navigation-strategies';
import { routes } from './routes';

export const applicationConfig: ApplicationConfig = {
  providers: [
    provideBrowserGlobalErrorListeners(),
    { provide: ErrorHandler, useClass: UnexpectedErrors },
    // The browser tells only these requests how far an upload has come
    provideHttpClient(withInterceptorsFromDi(), withXhr()),
    requestPipeline,
    provideRouter(routes, withComponentInputBinding(), withPreloading(EverydayScreens), ...failedNavigations),
    navigationStrategies,
    provideTranslation(),
    provideOverlays(),
    // A style sheet that goes and comes again makes the browser look at every element of the page anew
    { provide: REMOVE_STYLES_ON_COMPONENT_DESTROY, useValue: false },
  ],
};
