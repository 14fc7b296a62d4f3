import { hostKind, ObjectKind, serviceKind } from '../states';
import type { FilterPart, Places, StatusFilterSchema } from './status-filter';

const trueOrFalse = ['true', 'false'] as const;

/** What hosts and services have in common: their state and what is done about it. */
function statusParts(kind: ObjectKind): FilterPart[] {
  const { statusRecord, model } = kind;
  const isHost = kind === hostKind;
  return [
    {
      kind: 'boxes',
      key: `${statusRecord}.current_state`,
      address: `${kind.name}state`,
      boxes: kind.states.map(({ name }) => ({
        name,
        saved: `show_${name}`,
        bookmark: `${statusRecord}.current_state.${name}`,
      })),
    },
    {
      kind: 'boxes',
      key: `${statusRecord}.problem_has_been_acknowledged`,
      pair: trueOrFalse,
      // Widgets are stored with these misspelt names
      boxes: [
        {
          name: 'acknowledged',
          saved: 'show_acknowledged',
          bookmark: `${statusRecord}.acknowledged`,
          widget: `onlyAchnowledged${model}`,
          address: 'acknowledged',
        },
        {
          name: 'not_acknowledged',
          saved: 'show_not_acknowledged',
          bookmark: `${statusRecord}.not_acknowledged`,
          widget: `onlyNotAchnowledged${model}`,
          address: 'not_acknowledged',
        },
      ],
    },
    {
      kind: 'boxes',
      key: `${statusRecord}.scheduled_downtime_depth`,
      pair: trueOrFalse,
      boxes: [
        {
          name: 'in_downtime',
          saved: 'show_downtime',
          bookmark: `${statusRecord}.in_downtime`,
          widget: `onlyDowntimed${model}`,
          address: 'in_downtime',
        },
        {
          name: 'not_in_downtime',
          saved: 'show_not_downtime',
          bookmark: `${statusRecord}.not_in_downtime`,
          widget: `onlyNotDowntimed${model}`,
          address: 'not_in_downtime',
        },
      ],
    },
    {
      kind: 'boxes',
      key: `${statusRecord}.notifications_enabled`,
      pair: trueOrFalse,
      boxes: [
        { name: 'enabled', saved: 'notifications.enabled', bookmark: `${statusRecord}.notifications_enabled` },
        {
          name: 'not_enabled',
          saved: 'notifications.not_enabled',
          bookmark: `${statusRecord}.notifications_not_enabled`,
        },
      ],
    },
    {
      kind: 'boxes',
      key: `${statusRecord}.is_hardstate`,
      pair: ['0', '1'],
      boxes: ['soft', 'hard'].map((name) => ({
        name,
        saved: isHost ? `state_type.${name}` : undefined,
        bookmark: `${statusRecord}.state_type.${name}`,
      })),
    },
    {
      kind: 'boxes',
      key: `${statusRecord}.active_checks_enabled`,
      pair: trueOrFalse,
      notInBookmarks: isHost,
      boxes: ['active', 'passive'].map((name) => ({
        name,
        saved: isHost ? undefined : `check_type.${name}`,
        bookmark: `${statusRecord}.${name}`,
        address: name === 'passive' ? name : undefined,
      })),
    },
    {
      kind: 'boxes',
      key: `${kind.name}priority`,
      boxes: ['1', '2', '3', '4', '5'].map((name) => ({
        name,
        saved: `priority.${name}`,
        bookmark: `${model}.priority.${name}`,
      })),
    },
    {
      kind: 'text',
      key: `${statusRecord}.output`,
      saved: `${kind.name}_output_filter`,
      bookmark: `${statusRecord}.output`,
    },
  ];
}

const tags = (prefix: string, bookmarks: string, widget: string): FilterPart[] => [
  {
    kind: 'list',
    key: `${prefix}keywords`,
    saved: 'keywords',
    bookmark: `${bookmarks}.keywords`,
    widget: `${widget}Keywords`,
    address: 'keywords',
  },
  {
    kind: 'list',
    key: `${prefix}not_keywords`,
    saved: 'not_keywords',
    bookmark: `${bookmarks}.not_keywords`,
    widget: `${widget}NotKeywords`,
    address: 'not_keywords',
  },
];

/** A name or an address with its switch for regular expressions. */
const pattern = (key: string, places: Places & { regex: string }): FilterPart[] => {
  const { saved, bookmark, widget, address, regex } = places;
  return [
    { kind: 'text', key, saved, bookmark, widget, address },
    {
      kind: 'switch',
      key: `${key}_regex`,
      saved: `${saved}_regex`,
      bookmark: `${bookmark}_regex`,
      widget: `${widget}Regex`,
      address: regex,
    },
  ];
};

const list = (key: string, places: Places): FilterPart => ({ kind: 'list', key, bookmark: key, ...places });

export const hostFilter: StatusFilterSchema = {
  kind: hostKind,
  settingsKey: 'hostlistSettings',
  bookmarks: 'as sent',
  parts: [
    list('Hosts.id', { address: ['host_id', 'id'] }),
    ...pattern('Hosts.name', {
      saved: 'host_name_filter',
      bookmark: 'Hosts.name',
      widget: 'hostName',
      address: 'hostname',
      regex: 'name_regex',
    }),
    ...pattern('Hosts.address', {
      saved: 'host_address_filter',
      bookmark: 'Hosts.address',
      widget: 'hostAddress',
      address: 'address',
      regex: 'address_regex',
    }),
    ...tags('Hosts.', 'Hosts', 'host'),
    list('Hosts.satellite_id', { saved: 'satellite_id' }),
    list('Hosts.host_type', { saved: 'host_type' }),
    { kind: 'text', key: 'hostdescription', saved: 'hostdescription', exported: 'Hosts.description' },
    ...statusParts(hostKind),
    list('Hostgroups.id', { saved: 'hostgroups' }),
  ],
  exported: [
    'Hosts.name',
    'hostdescription',
    'Hoststatus.output',
    'Hoststatus.current_state',
    'Hosts.keywords',
    'Hosts.not_keywords',
    'Hoststatus.problem_has_been_acknowledged',
    'Hoststatus.scheduled_downtime_depth',
    'Hoststatus.notifications_enabled',
    'Hoststatus.is_hardstate',
    'Hosts.address',
    'Hosts.satellite_id',
    'Hosts.host_type',
    'hostpriority',
    'Hostgroups.id',
  ],
};

export const serviceFilter: StatusFilterSchema = {
  kind: serviceKind,
  settingsKey: 'servicelistSettings',
  bookmarks: 'nested',
  parts: [
    list('Hosts.id', { address: 'host_id' }),
    ...pattern('Hosts.name', {
      saved: 'host_name_filter',
      bookmark: 'Hosts.name',
      widget: 'serviceHostName',
      address: 'hostname',
      regex: 'hostname_regex',
    }),
    list('Hosts.satellite_id', { saved: 'satellite_id' }),
    list('Services.id', { address: 'id' }),
    list('Services.service_type', { saved: 'service_type' }),
    ...pattern('servicename', {
      saved: 'service_name_filter',
      bookmark: 'Services.name',
      widget: 'serviceName',
      address: 'servicename',
      regex: 'servicename_regex',
    }),
    {
      kind: 'text',
      key: 'servicedescription',
      saved: 'servicedescription',
      bookmark: 'Services.servicedescription',
    },
    ...tags('', 'Services', 'service'),
    ...statusParts(serviceKind),
    list('Hostgroups.id', { saved: 'hostgroups' }),
    list('Servicegroups.id', { saved: 'servicegroups' }),
  ],
  exported: [
    'Hosts.id',
    'Hosts.name',
    'Hosts.name_regex',
    'Hosts.satellite_id',
    'Services.id',
    'Services.service_type',
    'servicename',
    'servicename_regex',
    'servicedescription',
    'Servicestatus.output',
    'Servicestatus.current_state',
    'keywords',
    'not_keywords',
    'Servicestatus.problem_has_been_acknowledged',
    'Servicestatus.scheduled_downtime_depth',
    'Servicestatus.active_checks_enabled',
    'Servicestatus.notifications_enabled',
    'servicepriority',
    'Hostgroups.id',
    'Servicegroups.id',
  ],
};
