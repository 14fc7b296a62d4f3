import { InjectionToken } from '@angular/core';
import type { DesktopApi } from '../../../src/bridge/operations';

declare global {
  interface Window {
    readonly desktopApi: DesktopApi;
  }
}

/** The bridge to the host process. Tests put a fake in its place. */
export const DesktopApiToken = new InjectionToken<DesktopApi>('desktopApi', {
  providedIn: 'root',
  factory: () => window.desktopApi,
});
