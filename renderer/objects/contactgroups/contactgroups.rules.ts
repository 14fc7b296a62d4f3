import type { ListParameters } from '../../shared/lists';

export const ContactgroupListParams = (): ListParameters => ({
  angular: true,
  scroll: true,
  sort: 'Containers.name',
  page: 1,
  direction: 'asc',
  'filter[Contactgroups.id][]': [],
  'filter[Contactgroups.description]': '',
  'filter[Containers.name]': '',
});
