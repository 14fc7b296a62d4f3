import type { ListParameters } from '../../shared/lists';
import { marker } from '../../shared/translation/marker';
import type { ExternalMonitoringRecord } from './external-monitorings.records';

export const ExternalMonitoringListParams = (): ListParameters => ({
  angular: true,
  scroll: true,
  sort: 'ExternalMonitorings.name',
  page: 1,
  direction: 'asc',
  'filter[ExternalMonitorings.id][]': [],
  'filter[ExternalMonitorings.name]': '',
  'filter[ExternalMonitorings.description]': '',
  'filter[ExternalMonitorings.api_url]': false,
});

export const ExternalMonitoringTypes = [
  { key: 'icinga2', value: marker('Icinga 2') },
  { key: 'opmanager', value: marker('ManageEngine OpManager') },
  { key: 'prtg', value: marker('Paessler PRTG System') },
];

export const freshMonitoring = (): ExternalMonitoringRecord => ({
  container_id: null,
  name: '',
  description: '',
  system_type: '',
  json_data: {},
});
