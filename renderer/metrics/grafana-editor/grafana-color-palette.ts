import { marker } from '../../shared/translation/marker';

export interface GrafanaColor {
  key: string;
  name: string;
  /** Stored and compared as a text: spelled exactly so. */
  color: string;
  /** Its shades, darkest first. */
  children: readonly string[];
}

const colour = (key: string, name: string, color: string, ...children: string[]): GrafanaColor => ({
  key,
  name,
  color,
  children,
});

export const GrafanaColorPalette: readonly GrafanaColor[] = [
  colour(
    'green',
    marker('Green'),
    'rgb(86, 166, 75)',
    'rgb(25, 115, 14)',
    'rgb(55, 135, 45)',
    'rgb(115, 191, 105)',
    'rgb(150, 217, 141)',
  ),
  colour(
    'yellow',
    marker('Yellow'),
    'rgb(242, 204, 12)',
    'rgb(204, 157, 0)',
    'rgb(224, 180, 0)',
    'rgb(250, 222, 42)',
    'rgb(255, 238, 82)',
  ),
  colour(
    'red',
    marker('Red'),
    'rgb(224, 47, 68)',
    'rgb(173, 3, 23)',
    'rgb(196, 22, 42)',
    'rgb(242, 73, 92)',
    'rgb(255, 115, 131)',
  ),
  colour(
    'blue',
    marker('Blue'),
    'rgb(50, 116, 217)',
    'rgb(18, 80, 176)',
    'rgb(31, 96, 196)',
    'rgb(87, 148, 242)',
    'rgb(138, 184, 255)',
  ),
  colour(
    'orange',
    marker('Orange'),
    'rgb(255, 120, 10)',
    'rgb(229, 84, 0)',
    'rgb(250, 100, 0)',
    'rgb(255, 152, 48)',
    'rgb(225, 179, 87)',
  ),
  colour(
    'purple',
    marker('Purple'),
    'rgb(163, 82, 204)',
    'rgb(124, 46, 163)',
    'rgb(143, 59, 184)',
    'rgb(184, 119, 217)',
    'rgb(202, 149, 229)',
  ),
];
