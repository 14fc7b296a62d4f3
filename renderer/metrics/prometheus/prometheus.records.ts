import type { ListAnswer } from '../../shared/lists/lists.records';

export interface PrometheusExporter {
  id?: number;
  name: string;
  container_id: number;
  service: string;
  metric_path: string;
  port: number | null;
  /** Keys such as "90s". */
  scrape_interval: string;
  scrape_timeout: string;
  add_target_port: boolean;
  yaml: string;
}

export interface PrometheusExporterRow {
  id: number;
  name: string;
  service: string;
  scrape_interval: string;
  /** The container's name. */
  container: string;
  allow_edit: boolean;
}

export interface PrometheusExportersAnswer extends ListAnswer {
  all_exporters: readonly PrometheusExporterRow[];
}

/** What Prometheus knows of a metric that a host offers. */
export interface PrometheusMetric {
  metric: string;
  help: string;
  type: string;
  unit: string;
}

export interface PrometheusMetricsAnswer extends ListAnswer {
  /** Not every server sends the name. */
  host: { uuid: string; name?: string };
  targets: { data: readonly PrometheusMetric[] };
}

/** One series at one moment. */
export interface MetricSample {
  metric: Readonly<Record<string, string>>;
  /** The time in seconds, and the value as a text. */
  value: readonly [number, string];
}

/** What a query of a period selects. */
export interface MetricPeriod {
  metric: MetricSample['metric'];
  values: readonly MetricSample['value'][];
}

/** The answer to a query for the present moment, as the Prometheus API gives it: a calculation is one value without series. */
export interface InstantQuery {
  data: { result: readonly (MetricSample | MetricPeriod)[] | MetricSample['value'] };
}

export enum PrometheusThresholdType {
  scalar = 'scalar',
  range_inclusive = 'range_inclusive',
  range_exclusive = 'range_exclusive',
}

/** When a query's value makes a service warn or critical. */
export interface AlertThresholds {
  threshold_type: PrometheusThresholdType;
  warning_min: number | null;
  warning_max: number | null;
  critical_min: number | null;
  critical_max: number | null;
  /** Empty: the server decides. */
  warning_operator: string;
  critical_operator: string;
  /** For how long a bound must be crossed, such as "5m". */
  warning_longer_as: string;
  critical_longer_as: string;
}

export interface PrometheusAlertRule extends AlertThresholds {
  host_id: number;
  servicetemplate_id: number;
  promql: string;
  unit: string;
  /** Stored rules have them; the server wants them back as they were. */
  created?: string;
  modified?: string;
  service?: unknown;
}

/** A service whose state follows from a query, as its form holds it. */
export interface ValidateService extends AlertThresholds {
  name: string;
  servicetemplate_id: number;
  promql: string;
  unit: string;
}

/** A new one on its way to the server. */
export interface QueuedService {
  host_id: string;
  name: string;
  servicetemplate_id: number;
  prometheus_alert_rule: PrometheusAlertRule;
}

export interface AlertRuleService {
  id: number;
  host_id: number;
  name: string;
  servicetemplate_id: number;
  prometheus_alert_rule: PrometheusAlertRule;
}

export interface AlertRuleEditAnswer {
  host: { id: number };
  postData: { Service: AlertRuleService };
  /** Names of metrics. */
  selectedMetrics: readonly string[];
}

export interface AlertRuleTemplatesAnswer {
  servicetemplates: readonly { key: number; value: string }[];
}

export interface AlertRuleRow {
  id: number;
  servicename: string;
  allow_edit: boolean;
  Hosts: { name: string };
  _matchingData: { PrometheusAlertRules: { promql: string; unit: string } };
}

export interface AlertRulesAnswer extends ListAnswer {
  all_alert_rules: readonly AlertRuleRow[];
}

/** What the page of an alert rule's service shows. */
export interface AlertRuleOverview {
  alertRule: PrometheusAlertRule | null;
  /** Without a result where Prometheus gave none. */
  metricValue?: { data?: Partial<InstantQuery['data']> } | null;
}
