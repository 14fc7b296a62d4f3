import type { Signal } from '@angular/core';
import type { OptionsFrom } from '../../shared/controls';
import type { FilterField, Flag } from '../../shared/lists';
import { hostKind, ObjectKind } from '../states';
import { containerKey } from './status-filter';
import { marker } from '../../shared/translation/marker';

export interface FilterChoices {
  satellites: OptionsFrom;
  types: Signal<readonly object[]>;
  hostgroups?: OptionsFrom;
  servicegroups?: OptionsFrom;
}

const flags = (key: string, labels: Record<string, string>): Flag[] =>
  Object.entries(labels).map(([member, label]) => ({ key, member, label }));

const priorities = { 1: '1', 2: '2', 3: '3', 4: '4', 5: '5' };

export const nameFields: Record<'host' | 'service', FilterField> = {
  host: {
    kind: 'text',
    label: marker('Host name'),
    placeholder: marker('Filter by host name'),
    key: 'Hosts.name',
    regexKey: 'Hosts.name_regex',
  },
  service: {
    kind: 'text',
    label: marker('Service name'),
    placeholder: marker('Filter by service name'),
    key: 'servicename',
    regexKey: 'servicename_regex',
  },
};

export const stateField = ({ statusRecord, states }: ObjectKind): FilterField => ({
  kind: 'flags',
  label: marker('State'),
  flags: states.map(({ name, label }) => ({
    key: `${statusRecord}.current_state`,
    member: name,
    label,
    dot: `bg-${name}`,
  })),
});

export const outputField = ({ statusRecord }: ObjectKind): FilterField => ({
  kind: 'text',
  label: marker('Output'),
  placeholder: marker('Filter by output'),
  key: `${statusRecord}.output`,
});

/** The filter panel of a status list; what operators reach for most stands first. */
export function statusFilterFields(kind: ObjectKind, choices: FilterChoices): FilterField[] {
  const { statusRecord } = kind;
  const isHost = kind === hostKind;
  const prefix = isHost ? 'Hosts.' : '';
  const group = (label: string, placeholder: string, key: string, options: OptionsFrom | undefined): FilterField[] =>
    options ? [{ kind: 'options', label, placeholder, key, options }] : [];
  return [
    stateField(kind),
    {
      kind: 'flags',
      label: marker('Acknowledgement'),
      flags: flags(`${statusRecord}.problem_has_been_acknowledged`, {
        acknowledged: marker('Acknowledged'),
        not_acknowledged: marker('Not acknowledged'),
      }),
    },
    {
      kind: 'flags',
      label: marker('Downtime'),
      flags: flags(`${statusRecord}.scheduled_downtime_depth`, {
        in_downtime: marker('In downtime'),
        not_in_downtime: marker('Not in downtime'),
      }),
    },
    ...(isHost
      ? [
          nameFields.host,
          {
            kind: 'text' as const,
            label: marker('IP address'),
            placeholder: marker('Filter by IP address'),
            key: 'Hosts.address',
            regexKey: 'Hosts.address_regex',
          },
        ]
      : [nameFields.host, nameFields.service]),
    outputField(kind),
    { kind: 'tags', label: marker('Tags'), placeholder: marker('Filter by tags'), key: `${prefix}keywords` },
    {
      kind: 'tags',
      label: marker('Excluded tags'),
      placeholder: marker('Filter by excluded tags'),
      key: `${prefix}not_keywords`,
    },
    ...group(marker('Host group'), marker('Filter by host group'), 'Hostgroups.id', choices.hostgroups),
    ...group(marker('Service group'), marker('Filter by service group'), 'Servicegroups.id', choices.servicegroups),
    {
      kind: 'options',
      label: marker('Instance'),
      placeholder: marker('Filter by instance'),
      key: 'Hosts.satellite_id',
      options: choices.satellites,
    },
    {
      kind: 'options',
      label: isHost ? marker('Host type') : marker('Service type'),
      placeholder: isHost ? marker('Filter by host type') : marker('Filter by service type'),
      key: isHost ? 'Hosts.host_type' : 'Services.service_type',
      options: choices.types,
      valueMember: 'id',
      labelMember: 'name',
    },
    {
      kind: 'text',
      label: isHost ? marker('Host description') : marker('Service description'),
      placeholder: marker('Filter by description'),
      key: `${kind.name}description`,
    },
    {
      kind: 'flags',
      label: marker('Priority'),
      flags: flags(`${kind.name}priority`, priorities),
    },
    {
      kind: 'flags',
      label: marker('Notifications'),
      flags: flags(`${statusRecord}.notifications_enabled`, {
        enabled: marker('Enabled'),
        not_enabled: marker('Not enabled'),
      }),
    },
    {
      kind: 'flags',
      label: marker('Checks'),
      flags: [
        ...flags(`${statusRecord}.is_hardstate`, { soft: marker('Soft'), hard: marker('Hard') }),
        ...flags(`${statusRecord}.active_checks_enabled`, {
          ...(isHost ? {} : { active: marker('Active // checks') }),
          passive: marker('Passive'),
        }).map((flag) => ({ ...flag, given: isHost })),
      ],
    },
    { kind: 'given', label: marker('Chosen container'), key: containerKey },
    { kind: 'given', label: marker('Chosen hosts'), key: 'Hosts.id' },
    ...(isHost ? [] : [{ kind: 'given' as const, label: marker('Chosen services'), key: 'Services.id' }]),
  ];
}
