import { Component, inject } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { SummaryFactsComponent } from '../../monitoring/state-summary';
import { DetailsToastComponent } from '../../shared/overlays';
import { MapSummaryToasterService } from './map-summary-toaster.service';

/** What is behind the element that the pointer rests on. */
@Component({
  selector: 'vtx-map-summary-toaster',
  imports: [DetailsToastComponent, SummaryFactsComponent, TranslocoPipe],
  template: `
    <vtx-details-toast [of]="details">
      @if (details.value(); as summary) {
        <ng-container toastHeading>
          <i [class]="summary.icon" aria-hidden="true"></i>
          <h2>{{ summary.title | transloco }}</h2>
          @if (summary.isDisabled) {
            <span class="text-danger">{{ 'Disabled' | transloco }}</span>
          }
        </ng-container>
      }
      @if (details.value(); as summary) {
        <vtx-summary-facts [summary]="summary" />
      }
    </vtx-details-toast>
  `,
})
export class MapSummaryToasterComponent {
  protected readonly details = inject(MapSummaryToasterService).details;
}
