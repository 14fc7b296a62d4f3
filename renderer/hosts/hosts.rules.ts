import type { ListParameters } from '../shared/lists';
import type { MassActionItem } from '../shared/mass-actions';
import { hostKind } from '../monitoring/states';
import { unhandledClass } from '../monitoring/status-lists/status-row';
import type { HostRow, HostListAnswer } from './hosts.records';

const namedList = (): ListParameters => ({
  angular: true,
  scroll: true,
  sort: 'Hosts.name',
  page: 1,
  direction: 'asc',
  'filter[Hosts.name]': '',
  'filter[Hosts.name_regex]': false,
  'filter[Hosts.description]': '',
  'filter[Hosts.address]': '',
  'filter[Hosts.address_regex]': false,
  'filter[Hosts.satellite_id][]': [],
});

export const HostListParams = {
  index: (): ListParameters => ({
    angular: true,
    scroll: true,
    sort: 'Hoststatus.current_state',
    page: 1,
    direction: 'desc',
  }),
  notMonitored: namedList,
  disabled: namedList,
};

/** What lists have to know of their rows of hosts. */
export const hostRows = {
  controller: 'hosts',
  rows: ({ all_hosts }: HostListAnswer): readonly HostRow[] => all_hosts,
  mayEdit: ({ Host }: HostRow): boolean => Host.allow_edit,
  item: ({ Host }: HostRow): MassActionItem => ({ id: Host.id, displayName: Host.name }),
};

export const hostStatusRows = {
  ...hostRows,
  showsStates: true,
  rowClass: ({ Hoststatus }: HostRow): string => unhandledClass(hostKind, Hoststatus),
};
