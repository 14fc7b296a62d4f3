import { MapeditorsEditComponent } from '../maps/editor/mapeditors-edit.component';
import type { MapEditAnswer } from '../maps/maps.records';
import { openScreen, type Screen } from './screen';

export const operation = (name: string): string => `/map_module/mapeditors/${name}.json`;

export const host = {
  id: 7,
  map_id: 4,
  z_index: '2',
  x: 30,
  y: 45,
  type: 'host',
  object_id: 5,
  iconset: 'std_mid_64px',
  show_label: true,
  label_possition: '2',
};

/** What the server says of the map that the editor opens with. */
export const answer = {
  map: {
    Map: { id: 4, name: 'Plant', background: 'plan.png', background_x: 0, background_y: 0 },
    Mapitems: [host],
    Maplines: [{ id: 8, map_id: 4, z_index: '0', startX: 10, startY: 10, endX: 100, endY: 50, type: 'stateless' }],
  },
  config: { Mapeditor: {} },
  layers: { 0: 'Ground', 2: 'Objects' },
  maxUploadLimit: { value: 2 },
  gadgetPreviews: [],
  requiredIcons: [],
} as unknown as MapEditAnswer;

export const openMapEditor = (): Promise<Screen<MapeditorsEditComponent>> =>
  openScreen(MapeditorsEditComponent, {
    permissions: ['hosts.index', 'services.index'],
    inputs: { id: '4' },
    answers: { '/map_module/mapeditors/edit/4.json': answer },
  });

export const canvasOf = ({ element }: Screen<unknown>): HTMLElement => element.querySelector('vtx-map-canvas')!;

/** Where each element lies, and whether it is seen. */
export const elementsOf = ({ element }: Screen<unknown>): string[] =>
  [...element.querySelectorAll<HTMLElement>('[data-element]')].map(
    ({ dataset, style, hidden }) => `${dataset['element']} ${style.left} ${style.top}${hidden ? ' hidden' : ''}`,
  );

export const pressed = (key: string, type = 'keydown') =>
  new KeyboardEvent(type, { key, bubbles: true, cancelable: true });
