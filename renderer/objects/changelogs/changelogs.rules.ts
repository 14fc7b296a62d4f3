import type { PageTab } from '../../shared/lists';
import { marker } from '../../shared/translation/marker';

const tabs: readonly PageTab[] = [
  { label: marker('Main overview'), url: '/changelogs/index' },
  {
    label: marker('Import Module Changes'),
    url: '/import_module/import_changelogs/index',
    module: 'ImportModule',
    permission: 'ImportModule.importchangelogs.index',
  },
  {
    label: marker('Scm Module Changes'),
    url: '/scm_module/scm_changelogs/index',
    module: 'ScmModule',
    permission: 'ScmModule.scmchangelogs.index',
  },
];

/** The change logs of the configuration and of the modules. */
export const changelogTabs = (open: string): PageTab[] => tabs.map((tab) => ({ ...tab, active: tab.url === open }));
