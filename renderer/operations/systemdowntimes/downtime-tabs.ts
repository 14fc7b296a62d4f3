import { computed, inject, Signal } from '@angular/core';
import type { PageTab } from '../../shared/lists';
import { PermissionsService } from '../../shared/permissions/permissions.service';
import { marker } from '../../shared/translation/marker';
import { downtimeKinds } from './downtime-kinds';

/** The lists of single downtimes, and the way to the recurring ones. */
export const downtimeTabs = (open: string): PageTab[] => [
  {
    label: marker('Host downtimes'),
    url: '/downtimes/host',
    permission: 'downtimes.host',
    active: open === '/downtimes/host',
  },
  {
    label: marker('Service downtimes'),
    url: '/downtimes/service',
    permission: 'downtimes.service',
    active: open === '/downtimes/service',
  },
  { label: marker('Recurring downtimes'), url: '/systemdowntimes/host', permission: 'systemdowntimes.host' },
];

/** The lists of recurring downtimes; satellites have one where their module is installed. */
export function recurringDowntimeTabs(open: string): Signal<PageTab[]> {
  const permissions = inject(PermissionsService);
  return computed(() => [
    ...downtimeKinds.map(({ listed, texts }) => ({
      label: texts.many,
      url: `/systemdowntimes/${listed}`,
      permission: `systemdowntimes.${listed}`,
      active: open === listed,
    })),
    ...(permissions.installedModules().includes('DistributeModule')
      ? [
          {
            label: marker('Satellites'),
            url: '/distribute_module/satellites/downtime',
            active: open === 'satellite',
          },
        ]
      : []),
  ]);
}
