import { Component, computed, inject, input } from '@angular/core';
import { ChartComponent } from '../../../shared/charts/chart.component';
import { Translator } from '../../../shared/translation/translator.service';
import type { DetailedSla } from '../slas.records';
import { worstHostsBar } from './sla-charts';

@Component({
  selector: 'vtx-sla-hosts-overview-bar-echart',
  imports: [ChartComponent],
  template: `<vtx-chart [options]="options()" [description]="description()" />`,
  styles: `
    :host {
      block-size: 100%;
      display: block;
    }
  `,
})
export class SlaHostsOverviewBarEchartComponent {
  readonly sla = input.required<DetailedSla>();
  private readonly translator = inject(Translator);
  private readonly translate = (text: string): string => this.translator.translate(text);
  protected readonly options = computed(() => worstHostsBar(this.sla(), this.translate));
  protected readonly description = computed(() => this.translate('Top 10 hosts with the lowest availability'));
}
