import { Component, inject, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { map, Observable } from 'rxjs';
import { HoverDetailsDirective } from '../hover-details';
import { angular } from '../../shared/requests';
import { serverSeconds, TimezoneRecord } from '../../shared/time';
import { PopoverGraphDetails, PopoverGraphsComponent } from './popover-graphs.component';
import { PopoverGraphService } from './popover-graph.service';

const shownSeconds = 4 * 3600;
const shownSeries = 4;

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

  protected readonly request = (): Observable<PopoverGraphDetails> => {
    const end = serverSeconds(this.timezone());
    const start = end - shownSeconds;
    return this.graphService
      .getPerfdata({
        ...angular,
        disableGlobalLoader: true,
        host_uuid: this.host(),
        service_uuid: this.service(),
        start,
        end,
        jsTimestamp: 0,
      })
      .pipe(map((answer) => ({ start, end, series: (answer.performance_data ?? []).slice(0, shownSeries) })));
  };
}
