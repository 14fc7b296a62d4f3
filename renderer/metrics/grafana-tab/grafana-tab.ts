import { inject, signal } from '@angular/core';
import type { GrafanaTime } from '../grafana.records';
import type { BrowserTab } from '../../monitoring/object-page';
import { marker } from '../../shared/translation/marker';
import { HostBrowserTabs } from '../../hosts/hosts.records';
import { GrafanaIframe, HostsService } from '../../hosts/hosts.service';

/** The host's dashboard on the Grafana server. Make it in a screen's field initialiser: it keeps the chosen time. */
export function grafanaTab(): BrowserTab<GrafanaIframe> {
  const hosts = inject(HostsService);
  const time = signal<GrafanaTime>({ timerange: 'now-3h', autorefresh: '1m' });
  return {
    key: HostBrowserTabs.Grafana,
    label: marker('Grafana'),
    icon: 'fa-solid fa-chart-area',
    module: 'GrafanaModule',
    load: ({ id }) => hosts.loadGrafanaIframeUrl(id, time()),
    when: (_view, iframe) => iframe?.GrafanaDashboardExists === true,
    component: () => import('./grafana-tab.component').then((unit) => unit.GrafanaTabComponent),
    inputs: ({ id }) => ({ hostId: id, time }),
  };
}
