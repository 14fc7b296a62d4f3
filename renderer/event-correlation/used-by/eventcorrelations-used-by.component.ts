import { Component, inject, input } from '@angular/core';
import { map } from 'rxjs';
import { EventcorrelationsService } from '../eventcorrelations.service';
import { UsedByCorrelationsComponent } from './used-by-correlations.component';
import { usingCorrelations } from './using-correlations';

@Component({
  selector: 'vtx-eventcorrelations-used-by',
  imports: [UsedByCorrelationsComponent],
  template: `<vtx-used-by-correlations canRefresh heading="Used by" kind="Host" [usedBy]="load" />`,
})
export class EventcorrelationsUsedByComponent {
  readonly id = input.required<string>();
  private readonly correlations = inject(EventcorrelationsService);
  protected readonly load = () =>
    this.correlations.usedBy(this.id()).pipe(map(({ name, usedBy }) => ({ name, rows: usingCorrelations(usedBy) })));
}
