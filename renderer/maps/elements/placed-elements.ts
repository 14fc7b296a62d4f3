import type { Type } from '@angular/core';
import { GraphItemComponent } from '../gadgets/graph-item.component';
import {
  CylinderItemComponent,
  TachoItemComponent,
  TrafficlightItemComponent,
} from '../gadgets/gauge-gadgets.component';
import { TemperatureItemComponent } from '../gadgets/temperature-item.component';
import { PerfdataTextItemComponent, ServiceOutputItemComponent } from '../gadgets/text-gadgets.component';
import type { GadgetKind, MapDrawing, MapElement, Mapgadget, MapObjectType } from '../maps.records';
import type { ObjectOnMap } from '../map-states.service';
import { MapIconComponent } from './map-icon.component';
import { MapItemComponent } from './map-item.component';
import { MapLineComponent } from './map-line.component';
import { MapSummaryItemComponent } from './map-summary-item.component';
import { MapTextComponent } from './map-text.component';

const gadgets: Readonly<Record<GadgetKind, Type<unknown>>> = {
  RRDGraph: GraphItemComponent,
  Text: PerfdataTextItemComponent,
  Tacho: TachoItemComponent,
  Cylinder: CylinderItemComponent,
  TrafficLight: TrafficlightItemComponent,
  Temperature: TemperatureItemComponent,
  ServiceOutput: ServiceOutputItemComponent,
};

/** The kinds of elements in the order in which they are drawn. */
const kinds: readonly {
  list: Exclude<keyof MapDrawing, 'Map'>;
  component: (element: MapElement) => Type<unknown> | undefined;
  /** Shows the state of an object. */
  isLive?: boolean;
}[] = [
  { list: 'Mapitems', component: () => MapItemComponent, isLive: true },
  { list: 'Maptexts', component: () => MapTextComponent },
  { list: 'Maplines', component: () => MapLineComponent, isLive: true },
  { list: 'Mapicons', component: () => MapIconComponent },
  { list: 'Mapgadgets', component: (gadget) => gadgets[(gadget as Mapgadget).gadget], isLive: true },
  { list: 'Mapsummaryitems', component: () => MapSummaryItemComponent, isLive: true },
];

export interface ShownObject extends MapElement {
  type: MapObjectType;
  object_id: number;
}

export interface PlacedElement {
  key: string;
  item: MapElement;
  component: Type<unknown>;
  inputs: Record<string, unknown>;
  /** The object behind the element, which a click opens and a rest of the pointer sums up. */
  object: ShownObject | undefined;
  /** The element sums up all that is behind its object. */
  isSummary: boolean;
}

/** All that is drawn. A gadget of an unknown kind leaves its place empty. */
export function placedElements(drawing: MapDrawing, refreshInterval: number): PlacedElement[] {
  return kinds.flatMap(({ list, component: componentOf, isLive }) =>
    (drawing[list] as readonly MapElement[]).flatMap((item): PlacedElement[] => {
      const component = componentOf(item);
      if (!component) return [];
      const { object_id, type } = item as Partial<ObjectOnMap>;
      const hasObject = isLive && object_id && type !== 'stateless';
      return [
        {
          key: `${list} ${item.id}`,
          ...{ item, component },
          inputs: isLive ? { item, refreshInterval } : { item },
          object: hasObject ? (item as ShownObject) : undefined,
          isSummary: list === 'Mapsummaryitems',
        },
      ];
    }),
  );
}

const objectPages: Readonly<Record<MapObjectType, { route: string; right?: [string, string] }>> = {
  host: { route: '/hosts/browser', right: ['hosts', 'browser'] },
  service: { route: '/services/browser', right: ['services', 'browser'] },
  hostgroup: { route: '/hostgroups/extended', right: ['hostgroups', 'extended'] },
  servicegroup: { route: '/servicegroups/extended', right: ['servicegroups', 'extended'] },
  map: { route: '/map_module/mapeditors/view' },
  statuspage: { route: '/statuspages/view' },
  statuspagegroup: { route: '/statuspagegroups/view' },
};

/** Where a click on an element leads; nowhere without the right that the server has told with the map. */
export function objectRoute(
  object: Pick<ShownObject, 'type' | 'object_id'> | undefined,
  granted: Readonly<Record<string, Readonly<Record<string, boolean>>>>,
): string | undefined {
  const page = object && objectPages[object.type];
  if (!page) return undefined;
  const [controller = '', action = ''] = page.right ?? [];
  return !page.right || granted[controller]?.[action] ? `${page.route}/${object.object_id}` : undefined;
}
