import { Injectable } from '@angular/core';
import { map, Observable } from 'rxjs';
import type { MetricOption } from '../../../monitoring/gauges/offered-metrics';
import { type ListOrRecord, valuesOf } from '../../../shared/records';
import { angular, serverPath } from '../../../shared/requests';
import { WidgetSettingsService } from '../../base-widget';
import { contentOf, GaugeWidgetResponse } from './gauge-answer';

/** The settings as their form edits them; the server keeps the service apart from the others. */
export interface GaugeWidgetConfig {
  service_id: number | null;
  metric: string;
  show_label: boolean;
}

abstract class GaugeWidgetService extends WidgetSettingsService<GaugeWidgetResponse, GaugeWidgetConfig> {
  override configOf(answer: GaugeWidgetResponse): GaugeWidgetConfig {
    const { metric, show_label } = answer.config;
    // A new widget may have no settings yet
    return { service_id: contentOf(answer).service?.id ?? null, metric: metric ?? '', show_label: Boolean(show_label) };
  }

  protected override readonly idTravels = 'in the body';
}

/** For gauges that draw one metric of their service. */
export abstract class MetricWidgetService extends GaugeWidgetService {
  override readonly inseparable = [['service_id', 'metric']] as const;

  protected override bodyOf(id: string, { service_id, show_label, metric }: GaugeWidgetConfig): object {
    return { Widget: { id, service_id }, show_label, metric: String(metric || '') };
  }

  loadMetrics(serviceId: number): Observable<MetricOption[]> {
    return this.requests
      .read<{
        perfdata: ListOrRecord<{ metric: string }>;
      }>(serverPath('/dashboards/getPerformanceDataMetrics/:id.json', serviceId), angular)
      .pipe(map(({ perfdata }) => valuesOf(perfdata).map(({ metric }) => ({ key: metric, value: metric }))));
  }
}

@Injectable({ providedIn: 'root' })
export class CylinderWidgetService extends MetricWidgetService {
  readonly path = '/dashboards/cylinderWidget.json';
}

@Injectable({ providedIn: 'root' })
export class TachometerWidgetService extends MetricWidgetService {
  readonly path = '/dashboards/tachoWidget.json';
}

@Injectable({ providedIn: 'root' })
export class TrafficlightWidgetService extends GaugeWidgetService {
  readonly path = '/dashboards/trafficLightWidget.json';

  protected override bodyOf(id: string, { service_id, show_label }: GaugeWidgetConfig): object {
    return { Widget: { id, service_id }, show_label };
  }
}
