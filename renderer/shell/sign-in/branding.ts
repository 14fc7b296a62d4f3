import type { BrandingAssets } from '../../../src/bridge/records';

/** The address of a file on this desktop, whatever characters its path holds. */
export function fileAddress(path: string): string {
  const segments = path
    .split(/[\\/]/)
    .filter((segment) => segment !== '')
    .map((segment) => encodeURIComponent(segment).replace(/^([A-Za-z])%3A$/, '$1:'));
  return `file:///${segments.join('/')}`;
}

/** The front end brings the default pictures along; any other is the maker's or administrator's own file. */
export function brandingPictures(assets: BrandingAssets, assetPath: string): { logo: string; background: string } {
  const picture = (name: string, standard: string): string =>
    name.includes(standard) ? `${assetPath}/images/${standard}` : fileAddress(name);
  return {
    logo: picture(assets.logo, 'vantorix-logo-url.png'),
    background: picture(assets.background, 'login.jpg'),
  };
}
