import type { Column, FilterField } from '../shared/lists';
import { marker } from '../shared/translation/marker';

/** What the lists of services without a state have in common. */
export const serviceNameColumns: Column[] = [
  { heading: marker('Servicestatus'), width: 8 },
  { heading: marker('Service name'), sort: 'servicename', width: 14, grow: 2 },
];

export const serviceNameFields: FilterField[] = [
  {
    kind: 'text',
    label: marker('Host name'),
    placeholder: marker('Filter by host name'),
    key: 'filter[Hosts.name]',
    regexKey: 'filter[Hosts.name_regex]',
  },
  {
    kind: 'text',
    label: marker('Service name'),
    placeholder: marker('Filter by service name'),
    key: 'filter[servicename]',
    regexKey: 'filter[servicename_regex]',
  },
];
