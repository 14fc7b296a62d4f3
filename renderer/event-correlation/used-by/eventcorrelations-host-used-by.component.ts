import { Component, inject, input } from '@angular/core';
import { map } from 'rxjs';
import { EventcorrelationsService } from '../eventcorrelations.service';
import { UsedByCorrelationsComponent } from './used-by-correlations.component';
import { usingCorrelations } from './using-correlations';

@Component({
  selector: 'vtx-eventcorrelations-host-used-by',
  imports: [UsedByCorrelationsComponent],
  template: `<vtx-used-by-correlations heading="Host used by" kind="Host" [usedBy]="load" />`,
})
export class EventcorrelationsHostUsedByComponent {
  readonly id = input.required<string>();
  private readonly correlations = inject(EventcorrelationsService);
  protected readonly load = () =>
    this.correlations
      .hostUsedBy(this.id())
      .pipe(map(({ host, eventcorrelations }) => ({ name: host.name, rows: usingCorrelations(eventcorrelations) })));
}
