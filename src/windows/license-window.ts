import type { BrowserWindowConstructorOptions } from 'electron';
import { createPageWindow } from './page-window';

/** Each call opens a window of its own; it needs nothing of the client. */
export function openLicenseWindow(page: string, icon: string): void {
  const options: BrowserWindowConstructorOptions = {
    width: 1280,
    height: 800,
    minWidth: 600,
    maxWidth: 2500,
    autoHideMenuBar: true,
    icon,
    webPreferences: { sandbox: true, contextIsolation: true, nodeIntegration: false },
  };
  const window = createPageWindow(page, options, (lost) => lost.destroy());
  window.loadURL(page).catch((error: unknown) => console.error(`The licence page can't be loaded: ${String(error)}`));
}
