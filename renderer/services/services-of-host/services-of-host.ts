import type { ListParameters, PageTab } from '../../shared/lists';
import type { QueryParameters } from '../../shared/requests';
import { emptyFilter, filterQuery, serviceFilter } from '../../monitoring/status-lists';
import type { FilterValues } from '../../shared/lists';
import { marker } from '../../shared/translation/marker';

export type ServicesTab = 'active' | 'notMonitored' | 'disabled' | 'deleted';

export const servicesTabs: readonly (PageTab & { key: ServicesTab })[] = [
  { key: 'active', label: marker('Active'), permission: 'services.index' },
  { key: 'notMonitored', label: marker('Not monitored // hosts or services'), permission: 'services.notMonitored' },
  { key: 'disabled', label: marker('Disabled // hosts or services'), permission: 'services.disabled' },
  { key: 'deleted', label: marker('Deleted'), permission: 'services.deleted' },
];

/** The order of a tab that the user changes to; the first view shows the worst state first. */
export const parametersOf = (tab: ServicesTab): ListParameters => ({
  angular: true,
  scroll: true,
  page: 1,
  sort: tab === 'deleted' ? 'DeletedServices.name' : 'servicename',
  direction: 'asc',
});

const filteredBy = ['servicename', 'servicename_regex', 'Servicestatus.current_state', 'Servicestatus.output'];

/** What the request of a tab asks for; only the active services can be filtered. */
export const queryOf = (
  tab: ServicesTab,
  hostId: number,
  parameters: ListParameters,
  filter: FilterValues | undefined,
): QueryParameters => ({
  ...parameters,
  'filter[Hosts.id]': hostId,
  ...(tab === 'active' && filter
    ? filterQuery(serviceFilter, { ...emptyFilter(serviceFilter), ...filter }, filteredBy)
    : {}),
});
