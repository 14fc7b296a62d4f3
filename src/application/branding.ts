import { existsSync } from 'node:fs';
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

export function findBranding(
  platform: NodeJS.Platform,
  staticFolder: string,
  customFolder: string,
  exists: (path: string) => boolean = existsSync,
): BrandingAssets {
  const custom = (item: keyof typeof customFiles) =>
    customFiles[item].map((name) => join(customFolder, name)).findLast(exists);
  return {
    customAssets: exists(customFolder),
    favicon: custom('favicon') ?? join(staticFolder, defaultFavicons[platform] ?? 'favicon.png'),
    // Bare names are pictures of the front end's own
    logo: custom('logo') ?? 'vantorix-logo-url.png',
    background: custom('background') ?? 'login.jpg',
  };
}
