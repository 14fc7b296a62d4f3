import type { BrowserTab } from '../../monitoring/object-page';
import { marker } from '../../shared/translation/marker';
import { HostBrowserTabs } from '../hosts.records';

export const dependencyTreeTab: BrowserTab = {
  key: HostBrowserTabs.DependencyTree,
  label: marker('Dependency tree'),
  icon: 'fa-solid fa-sitemap',
  when: ({ hasDependencies }) => hasDependencies,
  component: () => import('./hostdependencies-tree.component').then((unit) => unit.HostdependenciesTreeComponent),
  inputs: ({ id }, lastUpdated) => ({ hostId: id, lastUpdated }),
};
