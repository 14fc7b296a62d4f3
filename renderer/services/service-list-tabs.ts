import type { PageTab } from '../shared/lists';
import { marker } from '../shared/translation/marker';

const tabs: PageTab[] = [
  { label: marker('Monitored'), url: '/services/index', permission: 'services.index' },
  {
    label: marker('Not monitored // hosts or services'),
    url: '/services/notMonitored',
    permission: 'services.notMonitored',
  },
  { label: marker('Disabled // hosts or services'), url: '/services/disabled', permission: 'services.disabled' },
];

/** The tabs that the service lists share, seen from the list at `url`. */
export const serviceListTabs = (url: string): PageTab[] => tabs.map((tab) => ({ ...tab, active: tab.url === url }));
