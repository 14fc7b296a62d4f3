import type { BrowserWindowConstructorOptions, Rectangle } from 'electron';
import { product } from '../bridge/product';
import { fitsDisplay, type SavedWindow } from './saved-window';

export const defaultSize = { width: 1280, height: 800 };

export function mainWindowOptions(
  positionStorage: boolean,
  saved: SavedWindow | undefined,
  workAreas: Rectangle[],
): BrowserWindowConstructorOptions {
  const common: BrowserWindowConstructorOptions = {
    title: `${product.title} - v${product.version}`,
    useContentSize: true,
    show: false,
    autoHideMenuBar: true,
  };
  if (!positionStorage) {
    return { ...common, ...defaultSize, minWidth: 700, maxWidth: 2500, backgroundColor: '#fff' };
  }
  return {
    ...common,
    width: saved?.width ?? defaultSize.width,
    height: saved?.height ?? defaultSize.height,
    ...(saved && fitsDisplay(saved, workAreas) ? { x: saved.x, y: saved.y } : {}),
    minWidth: 700,
    minHeight: 500,
  };
}
