import { inject, signal } from '@angular/core';
import type { GrafanaTime } from '../../metrics/grafana-timepicker/grafana-choices';
import type { BrowserTab } from '../../shared/browser-page';
import { marker } from '../../shared/translation/marker';
import { HostBrowserTabs } from '../hosts.records';
import { GrafanaIframe, HostsService } from '../hosts.service';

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
