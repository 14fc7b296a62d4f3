import { app } from 'electron';

/** Features that the client was started with stay on: of two switches of one name only the last counts. */
export const withFeature = (features: string, feature: string): string =>
  [...new Set([...features.split(',').filter(Boolean), feature])].join(',');

/**
 * With the cross-origin checks off, pages that share a process reach into each other. By itself the browser gives one
 * process to all pages of a site: a page of "wiki.corp.example", or of another port, could frame "monitor.corp.example"
 * and ask through that frame. Counts only before the platform is ready.
 */
export function isolateOrigins(): void {
  const features = withFeature(app.commandLine.getSwitchValue('enable-features'), 'StrictOriginIsolation');
  app.commandLine.appendSwitch('enable-features', features);
}
