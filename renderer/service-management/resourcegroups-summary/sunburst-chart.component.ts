import { Component, computed, inject, input, output } from '@angular/core';
import { ChartComponent } from '../../shared/charts/chart.component';
import { marker } from '../../shared/translation/marker';
import { Translator } from '../../shared/translation/translator.service';
import type { SummarisedGroup, SunburstNode } from './resourcegroups-summary.records';
import { pickedIn, sunburstOptions } from './sunburst';

/** All resource groups and their resources; a click chooses one. */
@Component({
  selector: 'vtx-sunburst-chart',
  imports: [ChartComponent],
  template: `<vtx-chart [options]="options()" [description]="description()" (picked)="pick($event.data)" />`,
  styles: `
    :host {
      block-size: max(65vh, 20rem);
      display: block;
    }
  `,
})
export class SunburstChartComponent {
  readonly chartData = input.required<readonly SunburstNode[]>();
  readonly resourcegroups = input.required<readonly SummarisedGroup[]>();
  readonly selectedResoucegroup = output<SummarisedGroup | undefined>();
  readonly selectedResourceId = output<number | null>();
  private readonly translator = inject(Translator);
  protected readonly options = computed(() =>
    sunburstOptions(this.chartData(), this.translator.translate(marker('Back'))),
  );
  protected readonly description = computed(() =>
    this.resourcegroups()
      .map(({ container }) => container.name)
      .join(', '),
  );

  protected pick(node: unknown): void {
    if (typeof node !== 'object' || node === null) return;
    const { group, resourceId } = pickedIn(node as SunburstNode, this.resourcegroups());
    this.selectedResoucegroup.emit(group);
    this.selectedResourceId.emit(resourceId);
  }
}
