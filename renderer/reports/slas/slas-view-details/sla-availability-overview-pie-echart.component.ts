import { Component, computed, inject, input } from '@angular/core';
import { ChartComponent } from '../../../shared/charts/chart.component';
import { Translator } from '../../../shared/translation/translator.service';
import { availabilityPie } from './sla-charts';

@Component({
  selector: 'vtx-sla-availability-overview-pie-echart',
  imports: [ChartComponent],
  template: `<vtx-chart [options]="options()" [description]="description()" />`,
  styles: `
    :host {
      block-size: 175px;
      display: block;
      inline-size: 350px;
      max-inline-size: 100%;
    }
  `,
})
export class SlaAvailabilityOverviewPieEchartComponent {
  readonly availability = input.required<{ status_percent: number }>();
  private readonly translator = inject(Translator);
  private readonly translate = (text: string): string => this.translator.translate(text);
  protected readonly options = computed(() => availabilityPie(this.availability().status_percent, this.translate));
  protected readonly description = computed(
    () => `${this.translate('Availability')} ${this.availability().status_percent} %`,
  );
}
