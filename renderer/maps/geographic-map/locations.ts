import { valuesOf } from '../../shared/records';
import type { Coordinates, Location, OpenstreetmapAnswer } from '../geographic-map.records';
import type { LocatedPoint } from './hexbin-layer';

/** A container that stands on the map. */
export interface LocationPoint extends LocatedPoint {
  id: number;
  name: string;
}

/** An empty text is no place, though it counts as 0. */
const degrees = (value: unknown): number => (value === null || value === '' ? NaN : Number(value));

/** One point for each container, by ascending id: where the first of its locations lies, in that one's state. */
export function pointsOf(locations: OpenstreetmapAnswer['locations']): LocationPoint[] {
  const points = new Map<number, LocationPoint>();
  for (const { container, latitude, longitude, colorcode } of valuesOf<Location>(locations)) {
    const id = Number(container?.id);
    if (points.has(id)) continue;
    points.set(id, {
      id,
      name: container?.name ?? '',
      latitude: degrees(latitude),
      longitude: degrees(longitude),
      colorcode: Number(colorcode),
    });
  }
  return [...points.values()].sort((one, other) => one.id - other.id);
}

/** The corners of the part of the world that the view has to hold. Its places come as pairs or as records. */
export function areaOf(places: OpenstreetmapAnswer['locationPoints']): [Coordinates, Coordinates] | undefined {
  let south = Infinity;
  let west = Infinity;
  let north = -Infinity;
  let east = -Infinity;
  for (const place of valuesOf<Coordinates | Pick<Location, 'latitude' | 'longitude'>>(places)) {
    const isRecord = 'latitude' in place;
    const latitude = degrees(isRecord ? place.latitude : place[0]);
    const longitude = degrees(isRecord ? place.longitude : place[1]);
    if (!Number.isFinite(latitude) || !Number.isFinite(longitude)) continue;
    south = Math.min(south, latitude);
    north = Math.max(north, latitude);
    west = Math.min(west, longitude);
    east = Math.max(east, longitude);
  }
  if (south > north) return undefined;
  return [
    [south, west],
    [north, east],
  ];
}

/** What stands in a tile's address in place of its number. */
const places = /\{(?!(?:x|y|-y|z|s|r)\})([^{}]*)\}/g;

/** Where the tiles come from: a web address or a path on the server, and nothing else. */
export function tileAddress(setting: string | null | undefined, serverUrl: string): string | undefined {
  const address = (setting ?? '').trim().replace(places, '%7B$1%7D');
  if (/^https?:\/\//i.test(address)) return address;
  return /^\/(?!\/)/.test(address) ? serverUrl + address : undefined;
}

const shownNames = 3;

/** What a hexagon stands for, in words. */
export function namesOf(points: readonly { point: LocationPoint }[]): string {
  const names = points.slice(0, shownNames).map(({ point }) => point.name);
  const more = points.length - names.length;
  return names.join(', ') + (more > 0 ? ` … +${more}` : '');
}
