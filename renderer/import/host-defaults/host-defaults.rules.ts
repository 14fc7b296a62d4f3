import type { ListParameters } from '../../shared/lists';
import { valuesOf } from '../../shared/records';
import { marker } from '../../shared/translation/marker';
import type { HostdefaultRecord } from './host-defaults.records';

export const HostdefaultListParams = (): ListParameters => ({
  angular: true,
  scroll: true,
  sort: 'Hostdefaults.name',
  page: 1,
  direction: 'asc',
  'filter[Hostdefaults.id][]': [],
  'filter[Hostdefaults.name]': '',
  'filter[Hostdefaults.description]': '',
});

/** What a rule can compare of an imported host. */
export const matchFields = [
  { key: 'hostname', value: marker('Host name') },
  { key: 'description', value: marker('Description') },
  { key: 'address', value: marker('Address') },
  { key: 'software', value: marker('Software') },
];

export const freshHostdefault = (): HostdefaultRecord => ({
  container_id: null,
  name: '',
  description: '',
  hosttemplate_id: 0,
  satellite_id: 0,
  host_container_id: null,
  hostdefaults_to_containers_sharing: { _ids: [] },
  hostdefaults_to_servicetemplates: [],
  hostdefaults_to_servicetemplategroups: [],
  hostdefaults_to_agentchecks: [],
  hostdefaults_to_servicetemplates_external_monitoring: [],
});

/** The stored record for the form: lists that the server left out, or sends as records, become lists. */
export const editedHostdefault = (stored: HostdefaultRecord): HostdefaultRecord => ({
  ...freshHostdefault(),
  ...stored,
  hostdefaults_to_containers_sharing: { _ids: valuesOf(stored.hostdefaults_to_containers_sharing?._ids) },
  hostdefaults_to_servicetemplates: valuesOf(stored.hostdefaults_to_servicetemplates),
  hostdefaults_to_servicetemplategroups: valuesOf(stored.hostdefaults_to_servicetemplategroups),
  hostdefaults_to_agentchecks: valuesOf(stored.hostdefaults_to_agentchecks),
  hostdefaults_to_servicetemplates_external_monitoring: valuesOf(
    stored.hostdefaults_to_servicetemplates_external_monitoring,
  ),
});
