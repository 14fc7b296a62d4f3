import { tileKinds } from '../../../src/bridge/custom-widget';
import type { WidgetFilter, WidgetObjectType } from '../../../src/bridge/records';
import { marker } from '../../shared/translation/marker';

type KeysOf<Value> = {
  [Key in keyof WidgetFilter]-?: NonNullable<WidgetFilter[Key]> extends Value ? Key : never;
}[keyof WidgetFilter];

export type FlagKey = KeysOf<boolean>;
export type TextKey = KeysOf<string>;
export type TagsKey = KeysOf<string[]>;

interface Flag {
  key: FlagKey;
  label: string;
}

/** One half of the form. Hosts and services differ in their fields only, so both are drawn by one template. */
export interface FilterGroup {
  objects: WidgetObjectType;
  heading: string;
  icon: string;
  texts: { key: TextKey; regex: FlagKey; label: string; placeholder: string }[];
  tags: { key: TagsKey; label: string }[];
  states: Flag[];
  /** Opposites: both together restrict nothing. */
  pairs: { heading: string; flags: [Flag, Flag] }[];
}

const statesOf = (objects: WidgetObjectType): Flag[] =>
  tileKinds.filter((kind) => kind.objects === objects).map(({ flag, name }) => ({ key: flag as FlagKey, label: name }));

export const filterGroups: readonly FilterGroup[] = [
  {
    objects: 'hosts',
    heading: marker('Hosts'),
    icon: 'fa-solid fa-desktop',
    texts: [
      {
        key: 'hostName',
        regex: 'hostNameRegex',
        label: marker('Host name'),
        placeholder: marker('Filter by host name'),
      },
      {
        key: 'hostAddress',
        regex: 'hostAddressRegex',
        label: marker('Address'),
        placeholder: marker('Filter by IP address or domain name'),
      },
    ],
    tags: [
      { key: 'hostKeywords', label: marker('Tags') },
      { key: 'hostNotKeywords', label: marker('Excluded tags') },
    ],
    states: statesOf('hosts'),
    pairs: [
      {
        heading: marker('Downtime'),
        flags: [
          { key: 'onlyDowntimedHosts', label: marker('Only in downtime') },
          { key: 'onlyNotDowntimedHosts', label: marker('Only not in downtime') },
        ],
      },
      {
        heading: marker('Acknowledgement'),
        flags: [
          { key: 'onlyAchnowledgedHosts', label: marker('Only acknowledged') },
          { key: 'onlyNotAchnowledgedHosts', label: marker('Only not acknowledged') },
        ],
      },
    ],
  },
  {
    objects: 'services',
    heading: marker('Services'),
    icon: 'fa-solid fa-gear',
    texts: [
      {
        key: 'serviceHostName',
        regex: 'serviceHostNameRegex',
        label: marker('Host name'),
        placeholder: marker('Filter by host name'),
      },
      {
        key: 'serviceName',
        regex: 'serviceNameRegex',
        label: marker('Service name'),
        placeholder: marker('Filter by service name'),
      },
    ],
    tags: [
      { key: 'serviceKeywords', label: marker('Tags') },
      { key: 'serviceNotKeywords', label: marker('Excluded tags') },
    ],
    states: statesOf('services'),
    pairs: [
      {
        heading: marker('Downtime'),
        flags: [
          { key: 'onlyDowntimedServices', label: marker('Only in downtime') },
          { key: 'onlyNotDowntimedServices', label: marker('Only not in downtime') },
        ],
      },
      {
        heading: marker('Acknowledgement'),
        flags: [
          { key: 'onlyAchnowledgedServices', label: marker('Only acknowledged') },
          { key: 'onlyNotAchnowledgedServices', label: marker('Only not acknowledged') },
        ],
      },
    ],
  },
];

const buttonColours: Record<string, string> = {
  '#c9302c': 'btn-danger',
  '#f0ad4e': 'btn-warning',
  '#777': 'btn-secondary',
};

export const buttonClassOf = (colour: string): string => buttonColours[colour] ?? '';
