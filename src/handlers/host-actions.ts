import type { HostAction } from '../bridge/records';
import type { Host } from './host';

const actions: Record<HostAction, (host: Host) => void> = {
  askForCertificatesAgain: (host) => host.certificates.forgetRefusals(),
  quit: (host) => host.lifecycle.quit(),
  toggleMainWindow: (host) => host.mainWindow.toggle(),
  closeAllWidgets: (host) => host.widgets.closeAll(),
  initializeSettings: (host) => host.settings.initialise(),
  applySettings,
  showMainWindow: (host) => host.mainWindow.show(),
  enableAutostart: (host) => host.startAtLogin.enable(),
  disableAutostart: (host) => host.startAtLogin.disable(),
};

/** After each sign-in: the tray appears, and the widgets start if the profile says so. */
function applySettings(host: Host): void {
  host.tray.build();
  const profile = host.settings.current();
  host.widgets.signInAs(`${profile.credentials?.path} ${host.authorization}`);
  if (profile.showCustomWidgetsOnStart !== true) return;
  host.widgets.openAll();
  if (profile.showOnlyWidgetOnStart === true) host.mainWindow.hide();
}

export function runHostAction(host: Host, action: HostAction): void {
  if (Object.hasOwn(actions, action)) actions[action](host);
  else console.log(`'${action}' is a undefined action!`);
}
