import type { MenuItemConstructorOptions } from 'electron';
import type { ProfileSettings } from '../bridge/records';

export interface TrayActions {
  toggleMainWindow(): void;
  toggleWidgets(): void;
  openWebsite(): void;
  toggleCloseToTray(): void;
  toggleAutoLogin(): void;
  openDevTools(): void;
  quit(): void;
}

export function trayMenu(profile: ProfileSettings, actions: TrayActions): MenuItemConstructorOptions[] {
  return [
    { label: 'Show/Hide Window', click: actions.toggleMainWindow },
    { label: 'show/Hide running Custom Widgets', click: actions.toggleWidgets },
    { label: 'Monitoring Website', click: actions.openWebsite },
    {
      label: 'Settings',
      submenu: [
        {
          label: 'Close to tray',
          type: 'checkbox',
          checked: profile.closeToTray === true,
          click: actions.toggleCloseToTray,
        },
        {
          label: 'Auto login',
          type: 'checkbox',
          checked: profile.credentials?.remember === true,
          click: actions.toggleAutoLogin,
        },
      ],
    },
    { label: 'Devtools', submenu: [{ label: 'MainApp', click: actions.openDevTools }] },
    { type: 'separator' },
    { label: 'Quit', click: actions.quit },
  ];
}
