import type { UrlMatcher, UrlSegment } from '@angular/router';

const page = ['map_module', 'mapeditors', 'view'];
const parameters = ['id', 'fullscreen', 'rotation', 'interval'];

/** `/map_module/mapeditors/view/<id>`, then the mode, then the maps of a rotation with their seconds. */
export const mapAddress: UrlMatcher = (segments) => {
  const values = segments.slice(page.length);
  const isMap = page.every((name, index) => segments[index]?.path === name);
  if (!isMap || ![1, 2, 4].includes(values.length)) return null;
  const posParams = Object.fromEntries(values.map((value, index): [string, UrlSegment] => [parameters[index]!, value]));
  return { consumed: segments, posParams };
};

export interface Rotation {
  maps: readonly string[];
  /** Seconds for each map; 0 shows one map only. */
  interval: number;
}

const usualInterval = 90;

export function rotationOf(rotation = '', interval = '0'): Rotation {
  const maps = rotation === '' ? [] : rotation.split(',');
  const seconds = Number(interval);
  const isTurning = maps.length > 0 && !maps.includes('0');
  return { maps, interval: isTurning ? Math.max(0, Number.isNaN(seconds) ? usualInterval : seconds) : 0 };
}

/** The address that shows this map in this mode, and goes on with the rotation. */
export function addressOf(id: number, isFullScreen: boolean, { maps, interval }: Rotation): string {
  const address = `/${page.join('/')}/${id}/${isFullScreen}`;
  return maps.length > 0 ? `${address}/${maps.join(',')}/${interval}` : address;
}
