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
  const first = new Map<number, Location>();
  for (const location of valuesOf<Location>(locations)) {
    const id = Number(location.container?.id);
    if (!first.has(id)) first.set(id, location);
  }
  return [...first]
    .sort(([one], [other]) => one - other)
    .map(([id, { latitude, longitude, colorcode, container }]) => ({
      ...{ id, name: container?.name ?? '', colorcode: Number(colorcode) },
      ...{ latitude: degrees(latitude), longitude: degrees(longitude) },
    }));
}

/** The places that the view has to hold, whether they come as pairs or as records. */
export function placesOf(points: OpenstreetmapAnswer['locationPoints']): Coordinates[] {
  return valuesOf<Coordinates | Pick<Location, 'latitude' | 'longitude'>>(points)
    .map((point): Coordinates => {
      const [latitude, longitude] = 'latitude' in point ? [point.latitude, point.longitude] : point;
      return [degrees(latitude), degrees(longitude)];
    })
    .filter((place) => place.every(Number.isFinite));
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
export function namesOf(names: readonly string[]): string {
  const more = names.length - shownNames;
  return names.slice(0, shownNames).join(', ') + (more > 0 ? ` … +${more}` : '');
}
