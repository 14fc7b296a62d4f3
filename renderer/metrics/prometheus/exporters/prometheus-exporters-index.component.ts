import { Component, inject, signal } from '@angular/core';
import { Column, ListPageComponent, listProviders, ListState, RowTemplateDirective } from '../../../shared/lists';
import { provideDelete } from '../../../shared/mass-actions';
import { marker } from '../../../shared/translation/marker';
import { intervals } from '../durations';
import { PrometheusExportersService } from '../prometheus-exporters.service';
import { PrometheusExporterListParams } from '../prometheus.rules';

@Component({
  selector: 'vtx-prometheus-exporters-index',
  imports: [ListPageComponent, RowTemplateDirective],
  providers: [listProviders, provideDelete(PrometheusExportersService)],
  template: `
    <vtx-list-page
      section="Exporters"
      sectionUrl="/prometheus_module/PrometheusExporters/index"
      heading="Prometheus exporters"
      subheading="overview"
      icon="fa-solid fa-plug"
      [list]="list"
      [columns]="columns"
      [rowActions]="['edit', 'delete']"
    >
      <ng-template [vtxRow]="list" let-row>
        <div role="cell" [title]="row.name">{{ row.name }}</div>
        <div role="cell">{{ row.service }}</div>
        <div role="cell">{{ row.scrape_interval }}</div>
        <div role="cell" [title]="row.container">{{ row.container }}</div>
      </ng-template>
    </vtx-list-page>
  `,
})
export class PrometheusExportersIndexComponent {
  protected readonly list = new ListState({
    controller: 'prometheus_module/PrometheusExporters',
    parameters: PrometheusExporterListParams,
    load: inject(PrometheusExportersService).getIndex,
    rows: ({ all_exporters }) => all_exporters,
    item: ({ id, name }) => ({ id, displayName: name }),
    mayEdit: ({ allow_edit }) => allow_edit,
  });
  protected readonly columns: Column[] = [
    {
      heading: marker('Name'),
      sort: 'PrometheusExporters.name',
      filter: { kind: 'text', placeholder: marker('Filter by exporter name') },
      width: 14,
      grow: 2,
    },
    {
      heading: marker('Service'),
      sort: 'PrometheusExporters.service',
      filter: { kind: 'text', placeholder: marker('Filter by exporter service') },
      width: 9,
      grow: 1,
    },
    {
      heading: marker('Scrape interval'),
      sort: 'PrometheusExporters.scrape_interval',
      filter: { kind: 'options', placeholder: marker('Filter by scrape interval'), options: signal(intervals) },
      width: 9,
    },
    { heading: marker('Container'), width: 12, grow: 2 },
  ];
}
