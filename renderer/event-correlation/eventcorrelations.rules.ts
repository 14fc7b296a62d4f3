import type { ListParameters } from '../shared/lists';

export const EventcorrelationListParams = (): ListParameters => ({
  angular: true,
  scroll: true,
  sort: 'Hosts.name',
  page: 1,
  direction: 'asc',
  'filter[Hosts.name]': '',
  'filter[Hosts.description]': '',
});
