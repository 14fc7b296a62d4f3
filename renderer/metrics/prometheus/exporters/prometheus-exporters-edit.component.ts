import { Component, inject, input } from '@angular/core';
import { FormField } from '@angular/forms/signals';
import { TranslocoPipe } from '@jsverse/transloco';
import { map } from 'rxjs';
import { optionSource } from '../../../shared/controls';
import { FieldComponent, FormFieldComponent, FormPageComponent, FormState } from '../../../shared/forms';
import { marker } from '../../../shared/translation/marker';
import { intervals } from '../durations';
import { PrometheusExportersService, SavedExporter } from '../prometheus-exporters.service';
import type { PrometheusExporter } from '../prometheus.records';

/** For new exporters, too. */
@Component({
  selector: 'vtx-prometheus-exporters-edit',
  imports: [FieldComponent, FormField, FormFieldComponent, FormPageComponent, TranslocoPipe],
  template: `
    <vtx-form-page
      section="Exporters"
      icon="fa-solid fa-plug"
      heading="Edit exporter:"
      newHeading="Create new exporter"
      submitLabel="Update exporter"
      newSubmitLabel="Create exporter"
      fallback="/prometheus_module/PrometheusExporters/index"
      cancelFallback="/prometheus_module/PrometheusQuery/index"
      [subheading]="form.record().name"
      [form]="form"
    >
      <div class="card">
        <div class="card-body vtx-fields">
          <vtx-form-field
            required
            label="Container"
            [caution]="form.record().container_id ? '' : 'Please select a container.'"
            [select]="form.fields.container_id"
            [options]="containers"
          />
          <vtx-form-field required label="Name" [text]="form.fields.name" />
          <vtx-form-field
            required
            label="Scrape interval"
            help="How frequently Prometheus will request data from the exporter."
            [select]="form.fields.scrape_interval"
            [options]="intervals"
          />
          <vtx-form-field
            required
            label="Scrape timeout"
            help="How long Prometheus will wait for an request to complete before it will timeout."
            [select]="form.fields.scrape_timeout"
            [options]="intervals"
          />
          <vtx-form-field required label="Service" placeholder="os" [text]="form.fields.service" />
          <vtx-form-field required label="Metric path" [text]="form.fields.metric_path" />
          <vtx-form-field
            required
            label="Port"
            help="The prometheus documentation provides a list of default port allocations."
            [min]="1"
            [max]="65535"
            [step]="1"
            [number]="form.fields.port"
          />
          <vtx-form-field
            label="Add port to targets"
            help=" Most exports requires that the port number gets added to the target address (e.g node_exporter). For the snmp_exporter you have to untick this."
            [checkbox]="form.fields.add_target_port"
          />
          <vtx-field
            class="vtx-whole"
            for="exporterYaml"
            errorField="yaml"
            [label]="'YAML config' | transloco"
            [help]="yamlHelp | transloco"
          >
            <textarea id="exporterYaml" class="form-control" rows="6" [formField]="form.fields.yaml"></textarea>
          </vtx-field>
        </div>
      </div>
    </vtx-form-page>
  `,
  styles: `
    textarea {
      font-family: var(--cui-font-monospace);
    }
  `,
})
export class PrometheusExportersEditComponent {
  readonly id = input<string>();
  private readonly exporters = inject(PrometheusExportersService);
  protected readonly intervals = intervals;
  protected readonly yamlHelp = marker(
    'Some exporters like the "Blackbox exporter" or "SNMP exporter" require a special YAML configuration. Deeper Prometheus knowledge is recommended.',
  );
  protected readonly form = new FormState<PrometheusExporter, SavedExporter>({
    id: this.id,
    fresh: () => ({
      name: '',
      container_id: 0,
      service: '',
      metric_path: '/metrics',
      port: 9010,
      scrape_interval: '30s',
      scrape_timeout: '15s',
      add_target_port: true,
      yaml: '',
    }),
    load: (id) => this.exporters.getEdit(id).pipe(map(({ PrometheusExporter }) => PrometheusExporter)),
    save: (exporter) => (exporter.id ? this.exporters.update(exporter) : this.exporters.add(exporter)),
    title: marker('Prometheus Exporter'),
    link: ({ id, PrometheusExporter }) => [
      '/prometheus_module/PrometheusExporters/edit',
      PrometheusExporter?.id ?? id ?? this.id()!,
    ],
    fallback: '/prometheus_module/PrometheusExporters/index',
  });
  protected readonly containers = optionSource({
    keepsOwn: true,
    load: () => this.exporters.loadContainers().pipe(map(({ containers }) => containers)),
    selected: () => this.form.record().container_id,
  });
}
