import { join } from 'node:path';
import type { BrandingAssets } from '../bridge/records';

const defaultFavicons: { [Platform in NodeJS.Platform]?: string } = {
  win32: 'app-logos/logo-one.ico',
  darwin: 'mini-favicon.png',
};

/** File names that replace a default; of several that exist the last one wins. */
const customFiles = {
  favicon: ['favicon.png'],
  logo: ['logo.png', 'logo.svg', 'logo.jpg'],
  background: ['background.jpg', 'background.png', 'background.svg'],
};

export interface PictureFiles {
  exists(path: string): boolean;
  /** Whether the desktop can show the file: windows and tray would fail with one that is broken. */
  isPicture(path: string): boolean;
}

export function findBranding(
  platform: NodeJS.Platform,
  staticFolder: string,
  customFolder: string,
  { exists, isPicture }: PictureFiles,
): BrandingAssets {
  const custom = (item: keyof typeof customFiles) =>
    customFiles[item].map((name) => join(customFolder, name)).findLast(exists);
  const favicon = custom('favicon');
  return {
    customAssets: exists(customFolder),
    favicon: favicon && isPicture(favicon) ? favicon : join(staticFolder, defaultFavicons[platform] ?? 'favicon.png'),
    // Bare names are pictures of the front end's own
    logo: custom('logo') ?? 'vantorix-logo-url.png',
    background: custom('background') ?? 'login.jpg',
  };
}
