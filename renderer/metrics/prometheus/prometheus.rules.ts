import type { ListParameters } from '../../shared/lists';
import { valuesOf } from '../../shared/records';
import type { QueryParameters } from '../../shared/requests';
import type { PrometheusMetric, PrometheusMetricsAnswer } from './prometheus.records';

export const PrometheusExporterListParams = (): ListParameters => ({
  angular: true,
  scroll: false,
  sort: '',
  page: 1,
  direction: '',
  'filter[PrometheusExporters.name]': '',
  'filter[PrometheusExporters.service]': '',
  'filter[PrometheusExporters.scrape_interval][]': [],
});

/** The list is always whole: nothing pages or sorts it. */
export const PrometheusMetricListParams = (hostId = 0) =>
  ({ angular: true, hostId, 'filter[PrometheusQuery.name]': '' }) satisfies QueryParameters;

export const PrometheusAlertRuleListParams = (hostId = 0): ListParameters => ({
  angular: true,
  scroll: true,
  sort: 'servicename',
  page: 0,
  direction: 'asc',
  'filter[PrometheusAlertRules.host_id]': hostId,
  'filter[PrometheusAlertRules.promql]': '',
  'filter[servicename]': '',
});

/** Each of a host's exporters tells what it measures, so Prometheus can know a metric several times. */
export const metricsOf = ({ targets }: PrometheusMetricsAnswer): PrometheusMetric[] => [
  ...new Map(valuesOf(targets.data).map((metric) => [metric.metric, metric])).values(),
];
