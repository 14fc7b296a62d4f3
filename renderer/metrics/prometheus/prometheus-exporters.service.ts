import { Injectable } from '@angular/core';
import { ControllerRequests } from '../../shared/requests';
import type { PrometheusExporter, PrometheusExportersAnswer } from './prometheus.records';

/** The one client of the server's Prometheus exporters controller. */
@Injectable({ providedIn: 'root' })
export class PrometheusExportersService {
  private readonly exporters = new ControllerRequests('prometheus_module/PrometheusExporters', 'PrometheusExporter');

  readonly getIndex = this.exporters.index<PrometheusExportersAnswer>;
  readonly getEdit = this.exporters.one<{ PrometheusExporter: PrometheusExporter }>;
  readonly add = this.exporters.add<PrometheusExporter, SavedExporter>;
  readonly update = this.exporters.edit<PrometheusExporter, SavedExporter>;
  readonly delete = this.exporters.delete;
  readonly loadContainers = this.exporters.loadContainers;
}

/** The server names the saved exporter's id beside its record, in it, or both. */
export interface SavedExporter {
  id?: number;
  PrometheusExporter?: { id: number };
}
