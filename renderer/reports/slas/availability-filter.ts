import type { OptionsFrom } from '../../shared/controls';
import type { FilterField, ListParameters } from '../../shared/lists';
import type { QueryParameters } from '../../shared/requests';
import { marker } from '../../shared/translation/marker';
import { availabilityBounds, SlaListParams } from './slas.rules';

// Hosts by name, container and what they have achieved: the filter of the details and of a host group's overview

/** With the two bounds as the panel edits them. */
export const availabilityParameters = () => ({ ...SlaListParams.availability(), from: '', to: '' });

/** As the server takes them: both bounds always travel. */
export const availabilityQuery = ({ from, to, ...parameters }: ListParameters): QueryParameters => ({
  ...parameters,
  'filter[determined_availability][]': availabilityBounds(from, to),
});

export const availabilityFields = (containers: OptionsFrom): FilterField[] => [
  { kind: 'text', label: marker('Host'), placeholder: marker('Filter by host name'), key: 'filter[Hosts.name]' },
  {
    kind: 'number',
    label: marker('Availability from (%)'),
    key: 'from',
    placeholder: '0',
    help: marker('This value filters all hosts whose SLA status is greater than or equal to that value'),
    min: 0,
    max: 100,
  },
  {
    kind: 'number',
    label: marker('Availability up to (%)'),
    key: 'to',
    placeholder: '100',
    help: marker('This value filters all hosts whose SLA status is less than or equal to that value'),
    min: 0,
    max: 100,
  },
  {
    kind: 'options',
    label: marker('Container'),
    placeholder: marker('Filter by container'),
    key: 'filter[Hosts.container_id][]',
    options: containers,
  },
];
