import { Component, inject } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { EvcState, EvcStatesComponent } from '../../../event-correlation/status-toast/evc-states-viewer';
import { valuesOf } from '../../../shared/records';
import { BaseWidgetComponent, widgetFaces, WidgetState } from '../../base-widget';
import { WidgetFilterComponent } from '../../widgets/status-filter';
import { EventcorrelationsSummaryWidgetService } from './evc-widget.services';

/** The states of many event correlations at a glance. */
@Component({
  selector: 'vtx-evencorrelations-summary-widget',
  imports: [EvcStatesComponent, TranslocoPipe, WidgetFilterComponent, widgetFaces],
  template: `
    <vtx-widget-faces>
      <ng-template [vtxFront]="summary" let-answer>
        @let states = statesOf(answer.summary);
        @if (states.length > 0) {
          <vtx-evc-states [states]="states" />
        } @else {
          <p class="text-muted m-0">{{ 'No entries match the selection' | transloco }}</p>
        }
      </ng-template>
      <ng-template vtxSettings>
        <vtx-widget-filter [filter]="service.filter" [widgetId]="widgetInput().id" [(settings)]="summary.config" />
      </ng-template>
    </vtx-widget-faces>
  `,
})
export class EvencorrelationsSummaryWidgetComponent extends BaseWidgetComponent {
  protected readonly service = inject(EventcorrelationsSummaryWidgetService);
  protected readonly summary = new WidgetState(this, { settings: this.service, tellsOfSave: true });
  protected readonly statesOf = valuesOf<EvcState>;
}
