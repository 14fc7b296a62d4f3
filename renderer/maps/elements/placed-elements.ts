import type { Type } from '@angular/core';
import type { ObjectOnMap } from '../map-states.service';
import type { MapDrawing, MapElement, MapObjectType } from '../maps.records';
import { type ElementKind, elementKinds } from './element-kinds';

export interface ShownObject extends MapElement {
  type: MapObjectType;
  object_id: number;
}

export interface PlacedElement {
  key: string;
  kind: ElementKind;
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
  return elementKinds.flatMap((kind) =>
    ((drawing[kind.list] ?? []) as readonly MapElement[]).flatMap((item): PlacedElement[] => {
      const { list, isLive } = kind;
      const component = kind.component(item);
      if (!component) return [];
      const { object_id, type } = item as Partial<ObjectOnMap>;
      const hasObject = isLive && object_id && type !== 'stateless';
      return [
        {
          key: `${list} ${item.id}`,
          ...{ kind, item, component },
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
