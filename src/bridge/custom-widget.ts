import type { CustomWidget, WidgetFilter, WidgetObjectType, WidgetTile } from './records';

/** What each tile of a status widget counts. The list's order is the order of a new widget's tiles. */
export interface TileKind {
  name: string;
  color: string;
  widgetTemplateObjectId: string;
  objects: WidgetObjectType;
  /** The server's number of the state. */
  state: number;
  /** The choice in the widget's filter that allows the tile. */
  flag: keyof WidgetFilter;
  look: 'warning' | 'critical' | 'unknown';
}

export const tileKinds: readonly TileKind[] = [
  {
    name: 'WARNING',
    color: '#f0ad4e',
    widgetTemplateObjectId: 'widget_services_warning',
    objects: 'services',
    state: 1,
    flag: 'allWarningServices',
    look: 'warning',
  },
  {
    name: 'CRITICAL',
    color: '#c9302c',
    widgetTemplateObjectId: 'widget_services_critical',
    objects: 'services',
    state: 2,
    flag: 'allCriticalServices',
    look: 'critical',
  },
  {
    name: 'UNKNOWN',
    color: '#777',
    widgetTemplateObjectId: 'widget_services_unknown',
    objects: 'services',
    state: 3,
    flag: 'allUnknownServices',
    look: 'unknown',
  },
  {
    name: 'DOWN',
    color: '#c9302c',
    widgetTemplateObjectId: 'widget_hosts_down',
    objects: 'hosts',
    state: 1,
    flag: 'allDownHosts',
    look: 'critical',
  },
  {
    name: 'UNREACHABLE',
    color: '#777',
    widgetTemplateObjectId: 'widget_hosts_unreachable',
    objects: 'hosts',
    state: 2,
    flag: 'allUnreachableHosts',
    look: 'unknown',
  },
];

export const tileKindOf = (tile: WidgetTile): TileKind | undefined =>
  tileKinds.find((kind) => kind.widgetTemplateObjectId === tile.widgetTemplateObjectId);

export function newCustomWidget(key: string): CustomWidget {
  return {
    name: '',
    unique: key,
    timerInterval: 60,
    // Stored profiles and the lists read the misspelt names
    widgetFilter: {
      allDownHosts: true,
      allUnreachableHosts: true,
      allWarningServices: true,
      allCriticalServices: true,
      allUnknownServices: true,
      onlyDowntimedHosts: false,
      onlyNotDowntimedHosts: false,
      onlyAchnowledgedHosts: false,
      onlyNotAchnowledgedHosts: false,
      onlyDowntimedServices: false,
      onlyNotDowntimedServices: false,
      onlyAchnowledgedServices: false,
      onlyNotAchnowledgedServices: false,
      hostName: '',
      hostNameRegex: false,
      hostAddress: '',
      hostAddressRegex: false,
      hostKeywords: [],
      hostNotKeywords: [],
      serviceHostName: '',
      serviceHostNameRegex: false,
      serviceName: '',
      serviceNameRegex: false,
      serviceKeywords: [],
      serviceNotKeywords: [],
    },
    widgetFilterSortItems: tileKinds.map(({ name, color, widgetTemplateObjectId }) => ({
      name,
      color,
      widgetTemplateObjectId,
    })),
  };
}

/** The name as the strip has room for it. */
export const shortWidgetName = (name: string): string => (name.length > 30 ? `${name.slice(0, 27)}...` : name);
