import { Component, inject, input, numberAttribute } from '@angular/core';
import { map } from 'rxjs';
import { EventcorrelationsService } from '../eventcorrelations.service';
import { UsedByCorrelationsComponent } from './used-by-correlations.component';
import { usingCorrelations } from './using-correlations';

@Component({
  selector: 'vtx-eventcorrelations-service-used-by',
  imports: [UsedByCorrelationsComponent],
  template: `
    <vtx-used-by-correlations heading="Service used by" kind="Service" [usedBy]="load" [highlightServiceId]="id()" />
  `,
})
export class EventcorrelationsServiceUsedByComponent {
  readonly id = input.required({ transform: numberAttribute });
  private readonly correlations = inject(EventcorrelationsService);
  protected readonly load = () =>
    this.correlations.serviceUsedBy(this.id()).pipe(
      map(({ service, eventcorrelations }) => ({
        name: `${service.host?.name ?? ''}/${service.servicename}`,
        rows: usingCorrelations(eventcorrelations),
      })),
    );
}
