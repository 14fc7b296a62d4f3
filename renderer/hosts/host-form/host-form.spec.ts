import { HostSubmitType } from '../hosts.records';
import { getDefaultPost, sharedAfterMove } from './host-record';
import { englishText } from '../../shared/translation/fill-placeholders';
import { pageAfterSave, saveReport, type HostFormMode, type SavedHost } from './save-report';

const { AssignMatchingServicetemplateGroups: assign, HostsIndex: index } = HostSubmitType;
const services = (count: number): SavedHost['services'] => ({ _ids: Array.from({ length: count }, (_, id) => id) });

it.each<[HostFormMode, HostSubmitType, Omit<SavedHost, 'id'>, string, boolean]>([
  ['add', index, { services: services(3) }, 'created successfully ', false],
  ['add', assign, { services: services(0) }, 'created successfully + 0 Services created successfully', false],
  ['add', assign, { servicetemplategroups_removed_count: 2 }, 'created successfully ', false],
  [
    'add',
    assign,
    { services: services(1), servicetemplategroups_removed_count: 2 },
    'created successfully + 1 Services created successfully' +
      '. 2 service template groups has been removed due to insufficient permissions',
    true,
  ],
  [
    'edit',
    assign,
    { services: services(3), servicetemplategroups_removed_count: 0, services_disabled_count: 2 },
    'updated successfully + 3 Services created successfully + 2 Services has been disabled',
    false,
  ],
  [
    'edit',
    assign,
    { servicetemplategroups_removed_count: 1 },
    'updated successfully . 1 service template groups has been removed due to insufficient permissions',
    true,
  ],
])('%s, %s, %j: "%s"', (mode, submitType, saved, message, isWarning) => {
  const report = saveReport(mode, { id: 7, ...saved }, submitType, englishText);
  expect([report.message, Boolean(report.isWarning)]).toEqual([message, isWarning]);
});

it('leads on to what the user wanted next', () => {
  expect(pageAfterSave(HostSubmitType.ServiceAdd, 7)).toEqual({ route: ['/services/add'], queryParams: { hostId: 7 } });
  expect(pageAfterSave(HostSubmitType.CheckmkDiscovery, 7)).toEqual({ route: ['/checkmk_module/scans/index', 7] });
  expect(pageAfterSave(assign, 7)).toBeUndefined();
});

it.each([
  [5, 7, [], [5]],
  [5, 9, [5], [5]],
  [5, 5, [5], [5]],
  [1, 7, [3], [3]],
])('a host of container %i that moves to %i, shared with %j, is then shared with %j', (former, now, shared, after) => {
  const host = { ...getDefaultPost(), container_id: now, hosts_to_containers_sharing: { _ids: shared } };
  expect(sharedAfterMove(host, former)).toEqual({ _ids: after });
});
