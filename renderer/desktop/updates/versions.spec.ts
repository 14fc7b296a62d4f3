import { describe, expect, it } from 'vitest';
import { compareVersions, findUpdate } from './versions';

const listingUrl = 'https://downloads.test/desktop';
const listingOf = (...names: string[]) => names.map((name) => `<a href="${name}">${name}</a>`).join('\r\n');

describe('versions', () => {
  it.each([
    ['5.10.0', '5.9.10'],
    ['5.9.10', '5.9.9'],
    ['6', '5.99.99'],
    ['5.9.0.1', '5.9.0'],
  ])('%s is newer than %s', (newer, older) => {
    expect(compareVersions(newer, older)).toBeGreaterThan(0);
    expect(compareVersions(older, newer)).toBeLessThan(0);
  });
});

describe('the offered update', () => {
  const listing = listingOf(
    'Vantorix-Desktop_5.10.0_amd64.deb',
    'Vantorix-Desktop_5.9.0_amd64.deb',
    'Vantorix-Desktop_5.9.9_amd64.deb',
    'Vantorix-Desktop_6.0.0_x64_darwin.dmg',
    'Vantorix-Desktop_latest_amd64.deb',
  );

  it('is the newest for this kind of package, wherever it stands in the listing', () => {
    expect(findUpdate(listing, listingUrl, 'amd64.deb', '5.9.0')).toEqual({
      version: '5.10.0',
      fileName: 'Vantorix-Desktop_5.10.0_amd64.deb',
      downloadUrl: `${listingUrl}/Vantorix-Desktop_5.10.0_amd64.deb`,
      browseUrl: listingUrl,
    });
  });

  it.each([
    ['the newest is installed', 'amd64.deb', '5.10.0'],
    ['there is none of this kind', 'setup_win64.exe', '5.9.0'],
  ])('is nothing when %s', (_name, kind, installed) => {
    expect(findUpdate(listing, listingUrl, kind, installed)).toBeUndefined();
  });
});
