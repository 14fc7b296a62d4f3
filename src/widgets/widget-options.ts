import type { BrowserWindowConstructorOptions, Rectangle } from 'electron';
import { touchesDisplay, type SavedWindow } from '../windows/saved-window';

export const baseHeight = (platform: NodeJS.Platform) => (platform === 'win32' ? 54 : 37);

/** Windows can't show a frameless strip as low as the others do. */
export const fittingHeight = (platform: NodeJS.Platform, height: number) =>
  platform === 'win32' && height < 39 ? 60 : height;

export function widgetWindowOptions(
  platform: NodeJS.Platform,
  positionStorage: boolean,
  saved: SavedWindow | undefined,
  displays: Rectangle[],
): BrowserWindowConstructorOptions {
  return {
    height: saved?.height ?? baseHeight(platform),
    ...(saved ? { width: saved.width } : {}),
    // A strip may overlap the taskbar, but one on a display that is gone could never be reached
    ...(saved && touchesDisplay(saved, displays) ? { x: saved.x, y: saved.y } : {}),
    minHeight: 0,
    // With a stored position the page's first sizing shows the window
    show: !positionStorage,
    transparent: false,
    frame: false,
    resizable: false,
    maximizable: false,
    fullscreenable: false,
    skipTaskbar: true,
    thickFrame: false,
    autoHideMenuBar: true,
    alwaysOnTop: true,
  };
}
