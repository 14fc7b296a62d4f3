import type { FilterValues, ListParameters } from '../../shared/lists';

export const memberGroupListParams = (): ListParameters => ({
  angular: true,
  scroll: true,
  sort: 'Containers.name',
  page: 1,
  direction: 'asc',
});

/** Sent as the body of the list's request. */
export const memberGroupListFilter = (model: 'Hostgroups' | 'Servicegroups'): FilterValues => ({
  [`${model}.id`]: [],
  'Containers.name': '',
  [`${model}.description`]: '',
  [`${model}.keywords`]: [],
  [`${model}.not_keywords`]: [],
});
