import { HostBrowserTabs } from '../../hosts/hosts.records';
import type { BrowserTab } from '../../monitoring/object-page';
import { marker } from '../../shared/translation/marker';

/** What the CMDB that a host was imported from knows about it. */
export const cmdbTab: BrowserTab = {
  key: HostBrowserTabs.CMDB,
  label: marker('CMDB'),
  icon: 'fa-solid fa-database',
  module: 'ImportModule',
  permission: 'importmodule.externalsystems.additionalHostInformation',
  component: () =>
    import('./additional-host-information/additional-host-information.component').then(
      (unit) => unit.AdditionalHostInformationComponent,
    ),
  // A CMDB is slow and changes seldom: it isn't asked again when the page refreshes the host
  inputs: ({ id, displayName }) => ({ hostId: id, hostname: displayName }),
};
