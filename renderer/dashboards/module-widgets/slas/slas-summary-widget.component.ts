import { Component, computed, inject, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { hostKind, serviceKind } from '../../../monitoring/states';
import { LabelLinkComponent } from '../../../shared/actions';
import { ChartComponent } from '../../../shared/charts/chart.component';
import { FormFieldComponent } from '../../../shared/forms';
import { asRecord, entriesWith, isFlagSet } from '../../../shared/records';
import { userTimezone } from '../../../shared/time';
import { Translator } from '../../../shared/translation/translator.service';
import { BaseWidgetComponent, widgetFaces, WidgetState } from '../../base-widget';
import { ObjectCountComponent } from '../object-count.component';
import { results } from './results';
import type { SlaEntry, SlasSummaryAnswer, SlasSummaryConfig } from './sla-widget.records';
import { SlasSummaryWidgetService } from './sla-widget.services';
import { statusChart } from './status-chart';

/** How an agreement was kept over time. */
@Component({
  selector: 'vtx-sla-overview-mini-chart',
  imports: [ChartComponent],
  template: `
    @if (options(); as options) {
      <vtx-chart [options]="options" [description]="sla().name" />
    }
  `,
  styles: ':host { block-size: 100px; display: block; min-inline-size: 0 }',
})
export class SlaOverviewMiniChartComponent {
  readonly sla = input.required<SlaEntry['slaDetails']>();
  private readonly translator = inject(Translator);
  protected readonly options = computed(() =>
    statusChart(this.sla(), this.translator.translate('Availability'), userTimezone()),
  );
}

/** Many agreements at once: which are kept, and since when. */
@Component({
  selector: 'vtx-slas-summary-widget',
  imports: [
    FormFieldComponent,
    LabelLinkComponent,
    ObjectCountComponent,
    SlaOverviewMiniChartComponent,
    TranslocoPipe,
    widgetFaces,
  ],
  templateUrl: './slas-summary-widget.component.html',
  styleUrl: './slas-summary-widget.component.scss',
})
export class SlasSummaryWidgetComponent extends BaseWidgetComponent {
  protected readonly summary: WidgetState<SlasSummaryAnswer, SlasSummaryConfig> = new WidgetState(this, {
    settings: inject(SlasSummaryWidgetService),
    // Whoever turns the card finds the newest results behind it
    settingsOpened: () => this.summary.content.poll(),
  });
  protected readonly agreements = computed(() =>
    entriesWith<SlaEntry>(this.summary.content.value(), 'slaDetails').map((sla) => ({
      ...sla,
      overview: asRecord(sla.hostsAndServicesOverview),
      look: lookOf(sla),
    })),
  );
  protected readonly results = results;
  protected readonly kinds = [hostKind, serviceKind];
}

const looks = {
  kept: { name: 'kept', icon: 'fa-solid fa-file-circle-check' },
  broken: { name: 'broken', icon: 'fa-solid fa-file-circle-xmark' },
  open: { name: 'open', icon: 'fa-solid fa-file-circle-question' },
};

function lookOf({ fulfill, status_percent }: SlaEntry) {
  if (status_percent === null) return looks.open;
  return isFlagSet(fulfill) ? looks.kept : looks.broken;
}
