import type { PerfdataSetup } from '../../../shared/charts/performance-data.records';
import { asRecord } from '../../../shared/records';
import { ServiceTypesEnum } from '../../../services/services.records';

export interface GaugeService {
  id: number;
  host_id: number;
  hostname: string;
  servicename: string;
  /** The result of an event correlation, whose page is addressed by its host. */
  isEVCService: boolean;
  serviceType: ServiceTypesEnum;
}

interface GaugeStatus {
  currentState: number | null;
  isFlapping?: boolean;
}

interface MetricData {
  metric: string;
  unit: string | null;
  datasource: { setup: PerfdataSetup };
}

/** The server sends an empty list where it has no record. */
type OrNothing<Value> = Value | readonly [];

export interface GaugeWidgetResponse {
  config: { show_label: boolean; metric?: string };
  service: {
    Service: OrNothing<GaugeService>;
    Servicestatus: OrNothing<GaugeStatus>;
    Perfdata: OrNothing<Record<string, MetricData>>;
  };
}

/** What a gauge shows: nothing of it is left from a former answer. */
export interface GaugeContent {
  service: GaugeService | undefined;
  label: string;
  currentState: number | null;
  isFlapping: boolean;
  /** Its name, once one is chosen. */
  metric: string | undefined;
  /** The metric's record; undefined when the service doesn't report it. */
  setup: PerfdataSetup | undefined;
}

/** Services of Prometheus call their only metric "value" in the settings and by its own name in the data. */
function setupOf({ config, service }: GaugeWidgetResponse): PerfdataSetup | undefined {
  const metrics = asRecord(service.Perfdata) ?? {};
  const isOnlyValue =
    config.metric === 'value' && asRecord(service.Service)?.serviceType === ServiceTypesEnum.PROMETHEUS_SERVICE;
  const name = isOnlyValue ? Object.keys(metrics)[0] : config.metric;
  const data = name && Object.hasOwn(metrics, name) ? metrics[name] : undefined;
  if (!data) return undefined;
  // The entry's own name and unit are those that the user has chosen by
  const { setup } = data.datasource;
  return { ...setup, metric: { ...setup.metric, name: data.metric, unit: data.unit ?? setup.metric.unit } };
}

export function contentOf(answer: GaugeWidgetResponse): GaugeContent {
  // A service that was never checked has no status, but it is the one that was chosen
  const service = asRecord(answer.service.Service);
  const status = asRecord(answer.service.Servicestatus);
  return {
    service,
    label: service ? `${service.hostname}/${service.servicename}` : '',
    currentState: service ? (status?.currentState ?? null) : null,
    isFlapping: Boolean(service && status?.isFlapping),
    metric: answer.config.metric,
    setup: setupOf(answer),
  };
}

export type MayOpen = (permission: readonly string[]) => boolean;

/** Where a click on the drawing leads; nowhere for those who may not go there. */
export function gaugeLink(service: GaugeService | undefined, may: MayOpen): string | undefined {
  if (!service) return undefined;
  if (service.isEVCService && may(['EventcorrelationModule', 'eventcorrelations', 'view'])) {
    return `/eventcorrelation_module/eventcorrelations/view/${service.host_id}`;
  }
  return may(['Services', 'browser']) ? `/services/browser/${service.id}` : undefined;
}
