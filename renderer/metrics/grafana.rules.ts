import type { ListParameters } from '../shared/lists';
import type { ObjectId } from '../shared/requests';
import type { GrafanaUserdashboard } from './grafana.records';

export const userdashboardList = '/grafana_module/grafana_userdashboards/index';

export const userdashboardEditor = (id: number): string => `/grafana_module/grafana_userdashboards/editor/${id}`;

/** The queue of the changes that its editor sends. */
export const changesOf = (id: ObjectId): string => `Grafana dashboard ${id}`;

export const GrafanaUserdashboardListParams = (): ListParameters => ({
  angular: true,
  scroll: true,
  sort: 'GrafanaUserdashboards.name',
  page: 1,
  direction: 'asc',
  'filter[GrafanaUserdashboards.name]': '',
});

export const freshUserdashboard = (): GrafanaUserdashboard => ({
  container_id: 0,
  name: '',
  range: 'now-3h',
  refresh: '1m',
});
