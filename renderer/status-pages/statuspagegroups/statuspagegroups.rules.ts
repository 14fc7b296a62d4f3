import type { ListParameters } from '../../shared/lists';

export const StatuspagegroupListParams = (): ListParameters => ({
  angular: true,
  scroll: true,
  sort: 'Statuspagegroups.name',
  page: 1,
  direction: 'asc',
  'filter[Statuspagegroups.id][]': [],
  'filter[Statuspagegroups.name]': '',
  'filter[Statuspagegroups.description]': '',
});
