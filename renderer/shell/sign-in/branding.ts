import { fileAddress } from '../../../src/bridge/file-address';
import type { BrandingAssets } from '../../../src/bridge/records';

/** The front end brings the default pictures along; any other is the maker's or administrator's own file. */
export function brandingPictures(assets: BrandingAssets, assetPath: string): { logo: string; background: string } {
  const picture = (name: string, standard: string): string =>
    name.includes(standard) ? `${assetPath}/images/${standard}` : fileAddress(name);
  return {
    logo: picture(assets.logo, 'vantorix-logo-url.png'),
    background: picture(assets.background, 'login.jpg'),
  };
}
