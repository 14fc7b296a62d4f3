import type { PageTab } from '../../shared/lists';
import { marker } from '../../shared/translation/marker';

/** What Prometheus has of one host, or, without one, the same two lists of all of them. */
export const hostTabs = (open: 'metrics' | 'alert rules', hostId: number): PageTab[] => [
  {
    label: marker('Metrics'),
    url: addressOf('PrometheusQuery', hostId),
    permission: 'PrometheusModule.PrometheusQuery.index',
    active: open === 'metrics',
  },
  {
    label: marker('Alert rules'),
    url: addressOf('PrometheusAlertRules', hostId),
    permission: 'PrometheusModule.PrometheusAlertRules.index',
    active: open === 'alert rules',
  },
];

const addressOf = (controller: string, hostId: number): string =>
  `/prometheus_module/${controller}/index${hostId ? `/${hostId}` : ''}`;
