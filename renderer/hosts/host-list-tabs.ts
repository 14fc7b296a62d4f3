import type { PageTab } from '../shared/lists';
import { marker } from '../shared/translation/marker';

const tabs: PageTab[] = [
  { label: marker('Monitored'), url: '/hosts/index', permission: 'hosts.index' },
  { label: marker('Not monitored // hosts or services'), url: '/hosts/notMonitored', permission: 'hosts.notMonitored' },
  { label: marker('Disabled // hosts or services'), url: '/hosts/disabled', permission: 'hosts.disabled' },
  { label: marker('Deleted'), url: '/deletedHosts/index', permission: 'deletedHosts.index' },
];

/** The tabs that the host lists share, seen from the list at `url`. */
export const hostListTabs = (url: string): PageTab[] => tabs.map((tab) => ({ ...tab, active: tab.url === url }));
