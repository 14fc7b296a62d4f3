export interface PermissionTree {
  readonly [name: string]: PermissionTree | string;
}

/** Names from module or controller down to the action, as a list or joined by dots; case doesn't matter. */
export type PermissionPath = string | readonly string[];

/** What the page at an address needs: "/map_module/maps/index/3" is "mapmodule.maps.index". */
export const rightToPage = (address: string): PermissionPath =>
  address
    .replaceAll('_', '')
    .split('/')
    .filter((name) => name !== '' && !/^\d+$/.test(name));

/** Granted when the path ends at a leaf that repeats its last name. */
export function isPermitted(path: PermissionPath, tree: PermissionTree): boolean {
  const names = (typeof path === 'string' ? path.split('.') : path).map((name) => name.toLowerCase());
  let place: PermissionTree | string | undefined = tree;
  for (const name of names) {
    place = typeof place === 'object' && Object.hasOwn(place, name) ? place[name] : undefined;
  }
  return typeof place === 'string' && place === names.at(-1);
}
