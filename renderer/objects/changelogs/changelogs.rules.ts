import { computed, inject, Signal } from '@angular/core';
import type { PageTab } from '../../shared/lists';
import { PermissionsService } from '../../shared/permissions/permissions.service';
import { marker } from '../../shared/translation/marker';

const tabs: readonly (PageTab & { module?: string })[] = [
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

/** The change logs of the configuration and of the modules that the server has. */
export function changelogTabs(open: string): Signal<PageTab[]> {
  const { installedModules } = inject(PermissionsService);
  return computed(() =>
    tabs
      .filter(({ module }) => !module || installedModules().includes(module))
      .map((tab) => ({ ...tab, active: tab.url === open })),
  );
}
