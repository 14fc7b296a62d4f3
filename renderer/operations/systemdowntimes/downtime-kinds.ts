import { ObjectTypesEnum } from '../../shared/records';
import { marker } from '../../shared/translation/marker';

/** What a downtime can be planned for. Host groups, containers and satellites stand for their hosts. */
export interface DowntimeKind {
  /** In the server's paths of the lists of recurring downtimes. */
  readonly listed: 'host' | 'service' | 'hostgroup' | 'node' | 'satellite';
  /** In the record that a form sends. */
  readonly sent: { downtime_type: string; objecttype_id: number };
  /** The server's action, and the right to it. */
  readonly add: string;
  readonly permission: string;
  readonly icon: string;
  readonly fallback: string;
  /** Services are planned alone; the others can include their services. */
  readonly mayIncludeServices: boolean;
  readonly texts: { many: string; heading: string; submit: string };
}

const kind = (
  listed: DowntimeKind['listed'],
  downtimeType: string,
  objecttype_id: number,
  add: string,
  icon: string,
  texts: DowntimeKind['texts'],
): DowntimeKind => ({
  listed,
  sent: { downtime_type: downtimeType, objecttype_id },
  add,
  permission: `systemdowntimes.${listed === 'service' ? 'addServicedowntime' : 'addHostdowntime'}`,
  icon,
  fallback: listed === 'service' ? '/downtimes/service' : '/downtimes/host',
  mayIncludeServices: listed !== 'service',
  texts,
});

export const hostDowntimes = kind('host', 'host', ObjectTypesEnum.HOST, 'addHostdowntime', 'fa-solid fa-desktop', {
  many: marker('Hosts'),
  heading: marker('Create new host downtime'),
  submit: marker('Create host downtime'),
});
export const serviceDowntimes = kind(
  'service',
  'service',
  ObjectTypesEnum.SERVICE,
  'addServicedowntime',
  'fa-solid fa-gears',
  {
    many: marker('Services'),
    heading: marker('Create new service downtime'),
    submit: marker('Create service downtime'),
  },
);
export const hostgroupDowntimes = kind(
  'hostgroup',
  'hostgroup',
  ObjectTypesEnum.HOSTGROUP,
  'addHostgroupdowntime',
  'fa-solid fa-server',
  {
    many: marker('Host groups'),
    heading: marker('Create new host group downtime'),
    submit: marker('Create new host group downtime'),
  },
);
export const containerDowntimes = kind(
  'node',
  'container',
  ObjectTypesEnum.NODE,
  'addContainerdowntime',
  'fa-solid fa-link',
  {
    many: marker('Containers'),
    heading: marker('Create new container downtime'),
    submit: marker('Create new container downtime'),
  },
);
export const satelliteDowntimes = kind(
  'satellite',
  'satellite',
  ObjectTypesEnum.SATELLITE,
  'addSatelliteDowntime',
  'fa-solid fa-satellite',
  {
    many: marker('Satellites'),
    heading: marker('Create new satellite downtime'),
    submit: marker('Create new satellite downtime'),
  },
);

/** Those of the core; satellites come with a module. */
export const downtimeKinds: readonly DowntimeKind[] = [
  hostDowntimes,
  serviceDowntimes,
  hostgroupDowntimes,
  containerDowntimes,
];
