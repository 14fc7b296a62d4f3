import { map, type Observable, tap } from 'rxjs';
import { lacksService, type OptionSource, optionSource } from '../../shared/controls';

export interface MetricOption {
  key: string;
  value: string;
  unit?: string;
}

/** A service that is down reports no metrics: what already shows one of the same service keeps it. */
export const offeredMetrics = (
  reported: readonly MetricOption[],
  own: string | null | undefined,
  isOwnService: boolean,
): readonly MetricOption[] => (reported.length === 0 && own && isOwnService ? [{ key: own, value: own }] : reported);

interface ServiceMetric {
  service_id: number | null;
  metric: string;
}

interface MetricChoice {
  chosen: () => ServiceMetric;
  /** What is shown already. */
  own: () => Partial<ServiceMetric> | undefined;
  load: (serviceId: number) => Observable<readonly MetricOption[]>;
  take: (metric: string) => void;
}

/**
 * The metrics of the chosen service. With another service the chosen one is gone at once: a quick save, or one while the server
 * doesn't tell the metrics, would store what that service has never measured. It comes back where both have it, and with the
 * service of before what is shown already.
 */
export const metricSource = ({ chosen, own, load, take }: MetricChoice): OptionSource<MetricOption> =>
  optionSource({
    dependsOn: () => chosen().service_id,
    lacking: lacksService,
    load: () => {
      const { service_id, metric } = chosen();
      const shown = own();
      const isOwnService = shown?.service_id === service_id;
      if (metric && !(isOwnService && shown.metric === metric)) take('');
      const wanted = isOwnService ? [metric, shown.metric] : [metric];
      return load(service_id!).pipe(
        map((reported) => offeredMetrics(reported, shown?.metric, isOwnService)),
        tap((metrics) => {
          const found = wanted.find((name) => metrics.some(({ key }) => key === name));
          if (found && !chosen().metric) take(found);
        }),
      );
    },
    selected: () => chosen().metric,
    keyType: 'string',
  });
