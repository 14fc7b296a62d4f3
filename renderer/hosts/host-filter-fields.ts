import type { Signal } from '@angular/core';
import type { FilterField } from '../shared/lists';
import { marker } from '../shared/translation/marker';
import type { Option } from '../shared/records';

/** The filter of the plain host lists: name, address and instance. */
export const hostFilterFields = (satellites: Signal<readonly Option[]>): FilterField[] => [
  {
    kind: 'text',
    label: marker('Host name'),
    placeholder: marker('Filter by host name'),
    key: 'filter[Hosts.name]',
    regexKey: 'filter[Hosts.name_regex]',
  },
  {
    kind: 'text',
    label: marker('IP address'),
    placeholder: marker('Filter by IP address'),
    key: 'filter[Hosts.address]',
    regexKey: 'filter[Hosts.address_regex]',
  },
  {
    kind: 'options',
    label: marker('Instance'),
    placeholder: marker('Filter by instance'),
    key: 'filter[Hosts.satellite_id][]',
    options: satellites,
  },
];
