/** Where the sites lie, by their names: latitude and longitude. */
export const places: Readonly<Record<string, readonly [latitude: number, longitude: number]>> = {
  'Frankfurt data centre': [50.11, 8.68],
  'Dublin data centre': [53.35, -6.26],
  'Hamburg branch': [53.55, 9.99],
  'Lyon branch': [45.76, 4.84],
  'Gdańsk branch': [54.35, 18.65],
  'Valencia branch': [39.47, -0.38],
  'Kyiv branch': [50.45, 30.52],
  'Rotterdam warehouse': [51.92, 4.48],
  'Porto warehouse': [41.15, -8.61],
  'Tallinn plant': [59.44, 24.75],
  'Riga plant': [56.95, 24.11],
};

/** A place on the square world of web maps, 0 to 1 in both directions. */
export function project(longitude: number, latitude: number): [x: number, y: number] {
  const sine = Math.sin((Math.max(-85, Math.min(85, latitude)) * Math.PI) / 180);
  return [longitude / 360 + 0.5, 0.5 - Math.log((1 + sine) / (1 - sine)) / (4 * Math.PI)];
}

/** A part of the world as a picture. `scale` is the width of the whole world in pixels. */
export interface View {
  left: number;
  top: number;
  scale: number;
  width: number;
  height: number;
}

/** The part of Europe that the map of all sites shows. */
const [left, top] = project(-19, 60.6);
export const siteView: View = { left, top, scale: 6900, width: 1200, height: 680 };

/** Where a site lies on that map. */
export function onSiteView(site: string): { x: number; y: number } {
  const [latitude = 0, longitude = 0] = places[site] ?? [];
  const [x, y] = project(longitude, latitude);
  return { x: Math.round((x - left) * siteView.scale), y: Math.round((y - top) * siteView.scale) };
}
