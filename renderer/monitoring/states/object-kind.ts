import { ObjectTypesEnum } from '../../shared/records';
import { marker } from '../../shared/translation/marker';

export interface ObjectState {
  /** The server's number for it. */
  readonly value: number;
  /** Lower-case name: text of the icons, `humanState` of the server, value of the state filters, part of style classes. */
  readonly name: string;
  /** Name in charts, summaries and status panels. */
  readonly label: string;
  readonly color: 'success' | 'warning' | 'danger' | 'secondary';
  /** For charts and canvases; everything else uses the classes. */
  readonly hex: string;
  readonly buttonClass: string;
  readonly textClass: string;
}

/**
 * What tells a host from a service. Screens, modals and widgets that exist for both are written once and take the kind
 * as data. Texts are English sources, still to be translated.
 */
export interface ObjectKind {
  readonly name: 'host' | 'service';
  /** The server's controller: first word of paths, routes and rights ("hosts.browser"). */
  readonly controller: 'hosts' | 'services';
  /** The object in a row and in list filters: `Host` and "Hosts.name". */
  readonly record: 'Host' | 'Service';
  readonly model: 'Hosts' | 'Services';
  /** The state in a row, in list filters and in sort keys. */
  readonly statusRecord: 'Hoststatus' | 'Servicestatus';
  readonly objectType: ObjectTypesEnum.HOST | ObjectTypesEnum.SERVICE;
  /** By number: `states[2]`. */
  readonly states: readonly ObjectState[];
  readonly icon: string;
  readonly routes: {
    readonly index: string;
    readonly notMonitored: string;
    readonly disabled: string;
    /** These five take an id behind them; `objectRoute` puts it there. */
    readonly browser: string;
    readonly edit: string;
    readonly copy: string;
    readonly usedBy: string;
    readonly checks: string;
  };
  readonly texts: {
    readonly one: string;
    readonly many: string;
    readonly inDowntime: string;
    readonly acknowledged: string;
  };
}

const looks = {
  success: { hex: '#00C851', buttonClass: 'btn-success', textClass: 'text-success' },
  warning: { hex: '#ffbb33', buttonClass: 'btn-warning', textClass: 'text-warning' },
  danger: { hex: '#CC0000', buttonClass: 'btn-danger', textClass: 'text-danger' },
  secondary: { hex: '#6b7785', buttonClass: 'btn-secondary', textClass: 'text-secondary' },
} as const;

const state = (value: number, name: string, label: string, color: ObjectState['color']): ObjectState => ({
  value,
  name,
  label,
  color,
  ...looks[color],
});

/** An object that isn't in monitoring has no state number. */
export const notInMonitoring = {
  name: marker('not in monitoring'),
  label: marker('Not in monitoring'),
  hex: '#5856d6',
  buttonClass: 'btn-primary',
  textClass: 'text-primary',
} as const;

const routesOf = (controller: ObjectKind['controller'], checks: string): ObjectKind['routes'] => ({
  index: `/${controller}/index`,
  notMonitored: `/${controller}/notMonitored`,
  disabled: `/${controller}/disabled`,
  browser: `/${controller}/browser`,
  edit: `/${controller}/edit`,
  copy: `/${controller}/copy`,
  usedBy: `/${controller}/usedBy`,
  checks,
});

export const hostKind: ObjectKind = {
  name: 'host',
  controller: 'hosts',
  record: 'Host',
  model: 'Hosts',
  statusRecord: 'Hoststatus',
  objectType: ObjectTypesEnum.HOST,
  states: [
    state(0, marker('up'), marker('Up'), 'success'),
    state(1, marker('down'), marker('Down'), 'danger'),
    state(2, marker('unreachable'), marker('Unreachable'), 'secondary'),
  ],
  icon: 'fa-solid fa-desktop',
  routes: routesOf('hosts', '/hostchecks/index'),
  texts: {
    one: marker('Host'),
    many: marker('Hosts'),
    inDowntime: marker('The host is currently in a planned maintenance period'),
    acknowledged: marker('State of host is acknowledged'),
  },
};

export const serviceKind: ObjectKind = {
  name: 'service',
  controller: 'services',
  record: 'Service',
  model: 'Services',
  statusRecord: 'Servicestatus',
  objectType: ObjectTypesEnum.SERVICE,
  states: [
    state(0, marker('ok'), marker('Ok'), 'success'),
    state(1, marker('warning'), marker('Warning'), 'warning'),
    state(2, marker('critical'), marker('Critical'), 'danger'),
    state(3, marker('unknown'), marker('Unknown'), 'secondary'),
  ],
  icon: 'fa-solid fa-gear',
  routes: routesOf('services', '/servicechecks/index'),
  texts: {
    one: marker('Service'),
    many: marker('Services'),
    inDowntime: marker('The service is currently in a planned maintenance period'),
    acknowledged: marker('State of service is acknowledged'),
  },
};

/** The kind for a path word such as an input's "services"; anything else means hosts. */
export const kindOf = (name: string): ObjectKind => (/^services?$/i.test(name) ? serviceKind : hostKind);

export const objectRoute = (
  kind: ObjectKind,
  page: 'browser' | 'edit' | 'copy' | 'usedBy' | 'checks',
  id: number | string,
): string => `${kind.routes[page]}/${encodeURIComponent(id)}`;
