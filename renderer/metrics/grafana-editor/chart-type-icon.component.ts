import { Component, computed, input } from '@angular/core';
import { GrafanaChartTypesEnum } from '../grafana.records';

const icons: Readonly<Record<GrafanaChartTypesEnum, string>> = {
  [GrafanaChartTypesEnum.timeseries]: 'fa-chart-line',
  [GrafanaChartTypesEnum.barchart]: 'fa-chart-column',
  [GrafanaChartTypesEnum.stat]: 'fa-arrow-up-9-1',
  [GrafanaChartTypesEnum.gauge]: 'fa-gauge',
  [GrafanaChartTypesEnum.bargauge]: 'fa-chart-bar',
  [GrafanaChartTypesEnum.bargaugeretro]: 'fa-bars-progress',
};

@Component({
  selector: 'vtx-chart-type-icon',
  template: `<i [class]="'fa-solid fa-fw ' + icon()" aria-hidden="true"></i>`,
})
export class ChartTypeIconComponent {
  readonly chartType = input<GrafanaChartTypesEnum>(GrafanaChartTypesEnum.timeseries);
  protected readonly icon = computed(() => icons[this.chartType()] ?? icons[GrafanaChartTypesEnum.timeseries]);
}
