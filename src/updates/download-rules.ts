import { join, parse } from 'node:path';

/** Whether the address lies below the maker's download folder, over https. */
export function isFromListing(address: string, listingUrl: string): boolean {
  if (!URL.canParse(address)) return false;
  const { origin, pathname, protocol } = new URL(address);
  const listing = new URL(listingUrl);
  const folder = listing.pathname.replace(/\/*$/, '/');
  return protocol === 'https:' && origin === listing.origin && pathname.startsWith(folder);
}

/** A path in the folder that no file has yet: "setup.exe", "setup (1).exe" and so on. */
export function freePath(folder: string, fileName: string, exists: (path: string) => boolean): string {
  const { name, ext, base } = parse(fileName);
  let path = join(folder, base);
  for (let count = 1; exists(path); count++) path = join(folder, `${name} (${count})${ext}`);
  return path;
}
