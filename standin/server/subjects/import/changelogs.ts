import { ImportObjectTypesEnum } from '../../../../renderer/import/changelogs/import-changelogs.records';
import type { ChangelogEntry } from '../../../../renderer/shared/changelog/changelog.records';
import type { Answers, Call } from '../../rules/call';
import type { Collection } from '../../rules/collection';
import { listAnswer } from '../../rules/list';
import { labelOf } from '../../rules/options';
import type { User } from '../../world/records';
import { changeRow, type Change } from '../shared/changelogs';

const kinds: [model: string, type: ImportObjectTypesEnum, controller: string, form: string, edit: object][] = [
  [
    'Hostdefault',
    ImportObjectTypesEnum.HOSTDEFAULT,
    'host_defaults',
    'HostDefaults/edit',
    {
      'Service templates': {
        isArray: true,
        data: [{ old: { id: 1, regex: '^db' }, new: { id: 1, regex: '^(db|sql)' } }],
      },
    },
  ],
  ['Importer', ImportObjectTypesEnum.IMPORTER, 'importers', 'importers/edit', {}],
  ['ImportedHost', ImportObjectTypesEnum.IMPORTEDHOST, 'imported_hosts', 'ImportedHosts/edit', {}],
  [
    'ImportedHostgroup',
    ImportObjectTypesEnum.IMPORTEDHOSTGROUP,
    'imported_hostgroups',
    'ImportedHostgroups/view',
    { ImportedHostgroup: { isArray: false, data: { description: { old: '', new: 'From the catalogue' } } } },
  ],
  [
    'ExternalSystem',
    ImportObjectTypesEnum.EXTERNALSYSTEM,
    'external_systems',
    'ExternalSystems/edit',
    { ExternalSystem: { isArray: false, data: { api_key: { old: 'former-key', new: 'present-key' } } } },
  ],
  [
    'ExternalMonitoring',
    ImportObjectTypesEnum.EXTERNALMONITORING,
    'external_monitorings',
    'ExternalMonitorings/edit',
    {
      ExternalMonitoring: {
        isArray: false,
        data: { json_data: { old: '{"api_host":"old.example.org","api_password":"secret"}', new: '{"api_host":""}' } },
      },
    },
  ],
];

const runs: [action: string, model: string, type: ImportObjectTypesEnum, name: string][] = [
  ['import', 'StartImportData', ImportObjectTypesEnum.STARTIMPORTDATA, 'Nightly import from Hamburg'],
  [
    'synchronization',
    'SynchronizeWithMonitoring',
    ImportObjectTypesEnum.SYNCHRONIZEWITHMONITORING,
    'Synchronize with monitoring',
  ],
];

/** Each object was made and changed once, and the imports run every night. */
function changesOf({ collections, world }: Call): Change[] {
  const changes: Omit<Change, 'id'>[] = [];
  const now = world.clock.now();
  const by = (place: number): User | null => world.users[place % world.users.length] ?? null;
  for (const [model, objecttype_id, controller, path, data] of kinds) {
    const collection = collections.at(`import_module/${controller}`);
    for (const item of collection?.items.slice(0, 20) ?? []) {
      const object = { model, objecttype_id, object_id: item.id, name: labelOf(collection!, item) };
      const made = now - 86_400 * (4 + (item.id % 9));
      const added = { [model]: { isArray: false, data: { name: object.name } } };
      changes.push({
        ...object,
        path: `import_module/${path}`,
        action: 'add',
        time: made,
        user: by(item.id),
        data: added,
      });
      if (Object.keys(data).length > 0) {
        const time = made + 86_400 * 2;
        changes.push({ ...object, path: `import_module/${path}`, action: 'edit', time, user: by(item.id + 1), data });
      }
    }
  }
  for (let night = 1; night <= 10; night++) {
    for (const [action, model, objecttype_id, name] of runs) {
      changes.push({
        ...{ action, model, objecttype_id, object_id: 0, name, user: null, data: {} },
        time: now - night * 86_400,
      });
    }
  }
  return changes.sort((left, right) => right.time - left.time).map((change, place) => ({ ...change, id: place + 1 }));
}

/** Who changed how hosts are imported, and what each import did. */
export const importChangelogAnswers: Answers = {
  'import_module/import_changelogs/index': (call) => {
    const collection: Collection<Change, ChangelogEntry> = {
      path: 'import_module/import_changelogs',
      rows: 'all_changes',
      items: changesOf(call),
      time: (change) => change.time,
      fields: { ShowServices: () => undefined },
      row: (change, request) => ({ ...changeRow(change, request), ngState: change.path ?? null }),
    };
    return listAnswer(collection as unknown as Collection, call);
  },
};
