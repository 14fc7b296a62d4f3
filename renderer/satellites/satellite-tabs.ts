import type { PageTab } from '../shared/lists';
import { marker } from '../shared/translation/marker';

const tabs = [
  { action: 'status', label: marker('Satellites Status') },
  { action: 'info', label: marker('Satellites Information') },
  { action: 'tasks', label: marker('Satellite Tasks') },
] as const;

/** What the server knows of its satellites, each side on a page of its own. */
export const satelliteTabs = (open: (typeof tabs)[number]['action']): PageTab[] =>
  tabs.map(({ action, label }) => ({
    label,
    url: `/distribute_module/satellites/${action}`,
    permission: `distributeModule.satellites.${action}`,
    active: action === open,
  }));
