import { marker } from '../../shared/translation/marker';

export interface GrafanaChoice {
  /** An expression of Grafana, as it stands in an address. */
  key: string;
  label: string;
}

const choice = (key: string, label: string): GrafanaChoice => ({ key, label });

export const refreshChoices: readonly GrafanaChoice[] = [
  choice('5s', marker('Refresh every 5s')),
  choice('10s', marker('Refresh every 10s')),
  choice('30s', marker('Refresh every 30s')),
  choice('1m', marker('Refresh every 1m')),
  choice('5m', marker('Refresh every 5m')),
  choice('15m', marker('Refresh every 15m')),
];

export const rangeColumns: readonly { heading: string; choices: readonly GrafanaChoice[] }[] = [
  {
    heading: marker('Long term'),
    choices: [
      choice('now-2d', marker('Last 2 days')),
      choice('now-7d', marker('Last 7 days')),
      choice('now-30d', marker('Last 30 days')),
      choice('now-90d', marker('Last 90 days')),
      choice('now-6M', marker('Last 6 months')),
      choice('now-1y', marker('Last year')),
    ],
  },
  {
    heading: marker('Until now'),
    choices: [
      choice('now%2Fd', marker('Today so far')),
      choice('now%2Fw', marker('This week so far')),
      choice('now%2FM', marker('This month so far')),
    ],
  },
  {
    heading: marker('Today'),
    choices: [
      choice('now-5m', marker('Last 5 minutes')),
      choice('now-15m', marker('Last 15 minutes')),
      choice('now-30m', marker('Last 30 minutes')),
      choice('now-1h', marker('Last 1 hour')),
      choice('now-3h', marker('Last 3 hours')),
      choice('now-6h', marker('Last 6 hours')),
      choice('now-12h', marker('Last 12 hours')),
      choice('now-24h', marker('Last 24 hours')),
    ],
  },
];

export const labelOf = (choices: readonly GrafanaChoice[], key: string): string =>
  choices.find((known) => known.key === key)?.label ?? '';
