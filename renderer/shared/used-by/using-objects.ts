import type { PermissionPath } from '../permissions/check-permission';
import { marker } from '../translation/marker';

export interface UsingObject {
  id: number;
  name: string;
}

/** Objects that use another one, by their kind. */
export type UsingObjects = Readonly<Record<string, readonly UsingObject[] | null | undefined>>;

/** One kind of objects that can use another one. */
export interface UsedBySection<Row extends UsingObject = UsingObject> {
  /** The list in the answer. */
  key: string;
  label: string;
  icon: string;
  /** The server module that brings these objects. */
  module?: string;
  /** The page of one of them takes its id behind this; without it the names lead nowhere. */
  route?: string;
  permission?: PermissionPath;
  text?: (row: Row) => string;
}

export const hostgroupSection: UsedBySection = {
  key: 'Hostgroups',
  label: marker('Host groups'),
  icon: 'fa-solid fa-server',
  route: '/hostgroups/extended',
  permission: 'hostgroups.extended',
};

export const servicegroupSection: UsedBySection = {
  key: 'Servicegroups',
  label: marker('Service groups'),
  icon: 'fa-solid fa-gears',
  route: '/servicegroups/extended',
  permission: 'servicegroups.extended',
};

/** What can use a host or a service, besides its groups. */
export const monitoringSections: readonly UsedBySection[] = [
  { key: 'Instantreports', label: marker('Instant reports'), icon: 'fa-solid fa-file-invoice' },
  {
    key: 'Autoreports',
    label: marker('Auto reports'),
    icon: 'fa-solid fa-file-lines',
    module: 'AutoreportModule',
    route: '/autoreport_module/autoreports/generate',
    permission: 'autoreport_module.autoreports.generate',
  },
  {
    key: 'Eventcorrelations',
    label: marker('Event correlations'),
    icon: 'fa-solid fa-sitemap',
    module: 'EventcorrelationModule',
    route: '/eventcorrelation_module/eventcorrelations/view',
    permission: 'eventcorrelation_module.eventcorrelations.view',
  },
  {
    key: 'Maps',
    label: marker('Maps'),
    icon: 'fa-solid fa-map-location-dot',
    module: 'MapModule',
    route: '/map_module/mapeditors/view',
    permission: 'map_module.mapeditors.view',
  },
];

export interface FilledSection {
  section: UsedBySection;
  rows: readonly UsingObject[];
}

/** The sections that have something to show, in their order. */
export const filledSections = (
  sections: readonly UsedBySection[],
  objects: UsingObjects,
  modules: readonly string[],
): FilledSection[] =>
  sections
    .filter(({ module }) => !module || modules.includes(module))
    .map((section) => ({ section, rows: objects[section.key] ?? [] }))
    .filter(({ rows }) => rows.length > 0);
