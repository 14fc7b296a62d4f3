import type { UsedBySection, UsingObject } from '../../shared/used-by';
import { marker } from '../../shared/translation/marker';

const hostOf = ({ _matchingData }: UsingObject): string =>
  (_matchingData as { Hosts?: { name?: string } } | undefined)?.Hosts?.name ?? '';

/** A group's name is that of its container. */
const groupName = ({ id, name, container }: UsingObject): string =>
  name ?? (container as { name?: string } | undefined)?.name ?? `#${id}`;

/** Configured objects lead to their forms. */
const configured = (key: string, label: string, icon: string, more: Partial<UsedBySection> = {}): UsedBySection => ({
  key,
  label,
  icon: `fa-solid ${icon}`,
  route: `/${key.toLowerCase()}/edit`,
  permission: `${key.toLowerCase()}.edit`,
  ...more,
});

const kinds = {
  contacts: configured('Contacts', marker('Contacts'), 'fa-user'),
  contactgroups: configured('Contactgroups', marker('Contact groups'), 'fa-users', { text: groupName }),
  hosttemplates: configured('Hosttemplates', marker('Host templates'), 'fa-pen-to-square'),
  servicetemplates: configured('Servicetemplates', marker('Service templates'), 'fa-pen-to-square', {
    detail: ({ template_name }) => String(template_name ?? ''),
  }),
  hosts: configured('Hosts', marker('Hosts'), 'fa-desktop'),
  services: configured('Services', marker('Services'), 'fa-gear', {
    text: (service) => [hostOf(service), service.name].filter(Boolean).join(' / '),
  }),
  hostescalations: configured('Hostescalations', marker('Host escalations'), 'fa-bomb', {
    text: ({ id, name }) => name ?? `#${id}`,
  }),
  serviceescalations: configured('Serviceescalations', marker('Service escalations'), 'fa-bomb', {
    text: ({ id, name }) => name ?? `#${id}`,
  }),
  hostgroups: {
    key: 'Hostgroups',
    label: marker('Host groups'),
    icon: 'fa-solid fa-server',
    route: '/hostgroups/extended',
    permission: 'hostgroups.extended',
    text: groupName,
  },
  servicegroups: {
    key: 'Servicegroups',
    label: marker('Service groups'),
    icon: 'fa-solid fa-gears',
    route: '/servicegroups/extended',
    permission: 'servicegroups.extended',
    text: groupName,
  },
  instantreports: { key: 'Instantreports', label: marker('Instant reports'), icon: 'fa-solid fa-file-invoice' },
  autoreports: {
    key: 'Autoreports',
    label: marker('Auto reports'),
    icon: 'fa-solid fa-file-lines',
    module: 'AutoreportModule',
    route: '/autoreport_module/autoreports/generate',
    permission: 'autoreportmodule.autoreports.generate',
  },
  eventcorrelations: {
    key: 'Eventcorrelations',
    label: marker('Event correlations'),
    icon: 'fa-solid fa-sitemap',
    module: 'EventcorrelationModule',
    route: '/eventcorrelation_module/eventcorrelations/view',
    permission: 'eventcorrelationmodule.eventcorrelations.view',
  },
  maps: {
    key: 'Maps',
    label: marker('Maps'),
    icon: 'fa-solid fa-map-location-dot',
    module: 'MapModule',
    route: '/map_module/mapeditors/view',
    permission: 'mapmodule.mapeditors.view',
  },
} satisfies Record<string, UsedBySection>;

export type UsingKind = keyof typeof kinds;

/** The sections of a "used by" page, in their order. */
export const usingKinds = (...names: readonly UsingKind[]): UsedBySection[] => names.map((name) => kinds[name]);

/** What can use a host or a service, besides its groups. */
export const monitoringUsers = ['instantreports', 'autoreports', 'eventcorrelations', 'maps'] as const;
