import type { ListParameters } from '../../shared/lists';

export const HostgroupExtendedParams = (): ListParameters => ({
  angular: true,
  scroll: true,
  page: 1,
  sort: 'cumulated_service_status',
  direction: 'desc',
  selected: 0,
  'filter[Hosts.name]': '',
  'filter[Hoststatus.current_state][]': [],
});

export const ServicegroupExtendedParams = (): ListParameters => ({
  angular: true,
  scroll: true,
  page: 1,
  sort: 'Servicestatus.current_state',
  direction: 'desc',
  selected: 0,
  'filter[Services.name]': '',
  'filter[servicename]': '',
  'filter[Servicestatus.current_state][]': [],
});

/** The services of one host that is opened in its group. */
export const HostServicesParams = (hostId: number): ListParameters => ({
  angular: true,
  scroll: true,
  page: 1,
  // The server's own order
  sort: '',
  direction: 'asc',
  'filter[Hosts.id]': hostId,
  'filter[servicename]': '',
  'filter[Servicestatus.current_state][]': [],
});

/** Ticked states go out in the order of their numbers. */
export const inStateOrder = (states: readonly { name: string }[], ticked: unknown): string[] =>
  states.map(({ name }) => name).filter((name) => Array.isArray(ticked) && ticked.includes(name));
