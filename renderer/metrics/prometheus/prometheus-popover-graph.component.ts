import { Component, inject, input } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { TranslocoPipe } from '@jsverse/transloco';
import { catchError, filter, Observable, of, switchMap, take } from 'rxjs';
import { HoverDetailsDirective } from '../../monitoring/hover-details';
import { lastHours } from '../../monitoring/popover-graph/last-hours';
import { PopoverGraphDetails, PopoverGraphsComponent } from '../../monitoring/popover-graph/popover-graphs.component';
import { angular, inBackground } from '../../shared/requests';
import type { TimezoneRecord } from '../../shared/time';
import { PrometheusQueryService } from './prometheus-query.service';

/** The chart glyph of a metric or a query: its last four hours, for as long as the pointer or the focus rests on it. */
@Component({
  selector: 'vtx-prometheus-popover-graph',
  imports: [HoverDetailsDirective, PopoverGraphsComponent, TranslocoPipe],
  template: `
    <i
      class="fa-solid fa-chart-area"
      vtxHoverDetails
      [attr.data-service]="service() || null"
      #hover="vtxHoverDetails"
      [hoverTitle]="'Graph' | transloco"
      [hoverRequest]="request"
      [hoverTemplate]="graphs"
    ></i>
    <ng-template #graphs>
      @let details = hover.details();
      @if (details === 'failed') {
        <p class="m-0 p-3" role="alert">{{ 'The data could not be loaded.' | transloco }}</p>
      } @else {
        <vtx-popover-graphs bare [details]="details" [timezone]="timezone()?.user_timezone" />
      }
    </ng-template>
  `,
})
export class PrometheusPopoverGraphComponent {
  /** Tells this graph from others of the page. */
  readonly service = input('');
  /** The UUID of the host; a query can name its series itself. */
  readonly host = input('');
  readonly metric = input('');
  readonly promql = input('');
  readonly timezone = input<TimezoneRecord | null>();
  private readonly queries = inject(PrometheusQueryService);

  /** The server's clock decides which hours are the last ones: a slow one is waited for. */
  private readonly clock = toObservable(this.timezone).pipe(
    filter((timezone) => !!timezone),
    take(1),
  );

  protected readonly request = (): Observable<PopoverGraphDetails | 'failed'> =>
    this.clock.pipe(
      switchMap((timezone) => inBackground(this.lastHours(timezone))),
      catchError(() => of('failed' as const)),
    );

  private lastHours(timezone: TimezoneRecord): Observable<PopoverGraphDetails> {
    return lastHours(timezone, ({ start, end }) =>
      this.queries.getPerfdata({
        ...angular,
        host_uuid: this.host(),
        start,
        end,
        jsTimestamp: 0,
        metric: this.metric() || undefined,
        promql: this.promql() || undefined,
      }),
    );
  }
}
