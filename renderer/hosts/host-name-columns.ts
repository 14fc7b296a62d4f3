import { satelliteOptions } from '../monitoring/status-lists/satellite-options';
import type { Column } from '../shared/lists';
import { marker } from '../shared/translation/marker';

/** What the lists of hosts without a state have in common. Asks for the instances that the filter offers. */
export const hostNameColumns = (): Record<'name' | 'address' | 'instance', Column> => ({
  name: {
    heading: marker('Host name'),
    sort: 'Hosts.name',
    filter: { kind: 'text', placeholder: marker('Filter by host name'), regex: true },
    width: 9,
    grow: 2,
  },
  address: {
    heading: marker('IP address'),
    sort: 'Hosts.address',
    filter: { kind: 'text', placeholder: marker('Filter by IP address'), regex: true },
    width: 8,
    grow: 1,
  },
  instance: {
    heading: marker('Instance'),
    sort: 'Hosts.satellite_id',
    filter: { kind: 'options', placeholder: marker('Filter by instance'), options: satelliteOptions() },
    width: 8,
    grow: 1,
  },
});
