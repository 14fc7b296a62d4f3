import { Component, inject, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import type { Observable } from 'rxjs';
import { HoverDetailsDirective } from '../hover-details';
import { angular } from '../../shared/requests';
import type { TimezoneRecord } from '../../shared/time';
import { lastHours } from './last-hours';
import { PopoverGraphDetails, PopoverGraphsComponent } from './popover-graphs.component';
import { PopoverGraphService } from './popover-graph.service';

/** The chart glyph of a service in a list: the last four hours of its metrics, for as long as the pointer rests on it. */
@Component({
  selector: 'vtx-popover-graph',
  imports: [HoverDetailsDirective, PopoverGraphsComponent, TranslocoPipe],
  template: `
    <i
      class="fa-solid fa-chart-area"
      vtxHoverDetails
      #hover="vtxHoverDetails"
      hoverRight="services.browser"
      [hoverTitle]="'Graph' | transloco"
      [hoverRequest]="request"
      [hoverTemplate]="graphs"
    ></i>
    <ng-template #graphs>
      <vtx-popover-graphs [details]="hover.details()" [timezone]="timezone()?.user_timezone" />
    </ng-template>
  `,
})
export class PopoverGraphComponent {
  /** UUIDs. */
  readonly service = input.required<string>();
  readonly host = input.required<string>();
  readonly timezone = input<TimezoneRecord | null>();
  private readonly graphService = inject(PopoverGraphService);

  protected readonly request = (): Observable<PopoverGraphDetails> =>
    lastHours(this.timezone(), (hours) =>
      this.graphService.getPerfdata({
        ...angular,
        disableGlobalLoader: true,
        host_uuid: this.host(),
        service_uuid: this.service(),
        ...hours,
        jsTimestamp: 0,
      }),
    );
}
