import { hostKind, ObjectKind } from '../../../monitoring/states';
import { marker } from '../../../shared/translation/marker';
import type { AgePart, ChoicePart, PairPart, PrioritiesPart, StatePart, TagsPart, TextPart } from './widget-filter';

// The parts that widgets put their filters together from, for hosts and for services

export const hostName: TextPart = {
  kind: 'text',
  at: 'Host.name',
  key: 'Hosts.name',
  label: marker('Host name'),
  placeholder: marker('Filter by host name'),
};

export const serviceName: TextPart = {
  kind: 'text',
  at: 'Service.name',
  key: 'servicename',
  label: marker('Service name'),
  placeholder: marker('Filter by service name'),
};

export const output = ({ name, model, statusRecord }: ObjectKind): TextPart => ({
  kind: 'text',
  at: `${statusRecord}.output`,
  key: `${statusRecord}.output`,
  id: `${model}.output_`,
  label: marker('Output'),
  placeholder: name === 'host' ? marker('Filter by host output') : marker('Filter by service output'),
});

const tagPlaces = {
  host: { at: 'Host', key: 'Hosts.', id: 'Hosts.Host' },
  service: { at: 'Service', key: '', id: 'Services.Service' },
  hostgroup: { at: 'Hostgroup', key: undefined, id: 'Hostgroups.Hostgroup' },
  servicegroup: { at: 'Servicegroup', key: undefined, id: 'Servicegroups.Servicegroup' },
} as const;

const tagTexts = {
  host: [marker('Host tags'), marker('Filter by host tags')],
  service: [marker('Service tags'), marker('Filter by service tags')],
  hostgroup: [marker('Host group tags'), marker('Filter by host group tags')],
  servicegroup: [marker('Service group tags'), marker('Filter by service group tags')],
} as const;

const excludedTagTexts = {
  host: [marker('Excluded host tags'), marker('Filter by excluded host tags')],
  service: [marker('Excluded service tags'), marker('Filter by excluded service tags')],
  hostgroup: [marker('Excluded host group tags'), marker('Filter by excluded host group tags')],
  servicegroup: [marker('Excluded service group tags'), marker('Filter by excluded service group tags')],
} as const;

/** The tags that an object must carry, and those that it must not. */
export function tags(of: keyof typeof tagPlaces, pieces: TagsPart['pieces']): [TagsPart, TagsPart] {
  const { at, key, id } = tagPlaces[of];
  const part = (name: 'keywords' | 'not_keywords', idEnd: string, [label, placeholder]: readonly [string, string]) => ({
    kind: 'tags' as const,
    at: `${at}.${name}`,
    key: key === undefined ? undefined : key + name,
    id: `${id}${idEnd}Input_`,
    label,
    placeholder,
    pieces,
  });
  return [part('keywords', 'Keywords', tagTexts[of]), part('not_keywords', 'NotKeywords', excludedTagTexts[of])];
}

export const states = (of: ObjectKind, kind: StatePart['kind']): StatePart => ({
  kind,
  of,
  at: `${of.statusRecord}.current_state`,
  key: `${of.statusRecord}.current_state`,
  label: of.name === 'host' ? marker('Host status') : marker('Service status'),
});

/** Who takes care of a problem, or works on the object as planned. */
export function care({ model, statusRecord }: ObjectKind): [PairPart, PairPart] {
  return [
    {
      kind: 'pair',
      at: `${statusRecord}.acknowledged`,
      other: `${statusRecord}.not_acknowledged`,
      key: `${statusRecord}.problem_has_been_acknowledged`,
      id: `${model}.{flag}-`,
      label: marker('Acknowledgements'),
      boxes: [marker('Acknowledged'), marker('Not Acknowledged')],
    },
    {
      kind: 'pair',
      at: `${statusRecord}.in_downtime`,
      other: `${statusRecord}.not_in_downtime`,
      key: `${statusRecord}.scheduled_downtime_depth`,
      id: `${model}.{flag}-`,
      label: marker('Downtimes'),
      boxes: [marker('In Downtime'), marker('Not in Downtime')],
    },
  ];
}

export const stateAge = ({ statusRecord }: ObjectKind): AgePart => ({
  kind: 'age',
  at: `${statusRecord}.state_older_than`,
  key: `${statusRecord}.last_state_change`,
  id: 'state_older_than-',
  label: marker('Status older than'),
  any: 'null',
});

/** Hosts keep their priorities as texts, services as numbers. */
export const priority = ({ name }: ObjectKind): PrioritiesPart => ({
  kind: 'priorities',
  at: `${name}priority`,
  key: `${name}priority`,
  label: marker('Priority'),
  as: name === hostKind.name ? 'texts' : 'numbers',
});

const choices = {
  containers: { at: 'Container._ids', key: undefined, label: marker('Container') },
  hostgroups: { at: 'Hostgroup._ids', key: 'Hostgroups.id', label: marker('Host group') },
  servicegroups: { at: 'Servicegroup._ids', key: 'Servicegroups.id', label: marker('Service group') },
} as const;

export const choice = (from: ChoicePart['from'], as: ChoicePart['as']): ChoicePart => ({
  kind: 'choice',
  from,
  as,
  ...choices[from],
});
