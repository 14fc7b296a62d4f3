import { Component, effect, inject, input, numberAttribute, untracked } from '@angular/core';
import { whenQueryChanges } from '../../shared/history';
import { Loaded, LoadedDirective } from '../../shared/loaders';
import { EventcorrelationsService } from '../eventcorrelations.service';
import { EvcFrameComponent } from '../view/evc-frame.component';
import { EvcTableComponent } from './evc-table-viewer';

@Component({
  selector: 'vtx-eventcorrelations-summary-view',
  imports: [EvcFrameComponent, EvcTableComponent, LoadedDirective],
  template: `
    <vtx-evc-frame heading="Event Correlation as summary:" action="summary_view" [evcId]="id()" [of]="correlation">
      <vtx-evc-table
        *vtxLoaded="correlation; let answer; height: '25rem'"
        [evcSummaryTree]="answer.evcSummaryTree"
        [stateForDowntimedService]="answer.stateForDowntimedService"
        [stateForDisabledService]="answer.stateForDisabledService"
      />
    </vtx-evc-frame>
  `,
  styles: `
    :host {
      display: block;
      block-size: 100%;
    }

    vtx-evc-table {
      flex: 1;
      min-block-size: 0;
    }
  `,
})
export class EventcorrelationsSummaryViewComponent {
  readonly id = input.required({ transform: numberAttribute });
  private readonly correlations = inject(EventcorrelationsService);
  protected readonly correlation = new Loaded({
    live: true,
    load: () => this.correlations.getEventcorrelationView(this.id(), 'evcSummaryTree'),
  });

  constructor() {
    effect(() => untracked(() => this.correlation.load()));
    whenQueryChanges(() => this.correlation.load());
  }
}
