import { HostBrowserTabs } from '../../hosts/hosts.records';
import type { BrowserTab } from '../../monitoring/object-page';
import { marker } from '../../shared/translation/marker';

/** The flow analyser's reports about a host's interfaces. */
export const isarFlowTab: BrowserTab = {
  key: HostBrowserTabs.IsarFlow,
  label: marker('IsarFlow'),
  icon: 'fa-solid fa-chart-simple',
  module: 'IsarFlowModule',
  component: () =>
    import('./isar-flow-host-browser-tab.component').then((unit) => unit.IsarFlowHostBrowserTabComponent),
  inputs: ({ id }) => ({ hostId: id }),
};
