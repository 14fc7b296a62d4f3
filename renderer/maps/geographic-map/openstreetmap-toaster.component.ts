import { Component, inject } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { SummaryFactsComponent } from '../../monitoring/state-summary';
import { LabelLinkComponent } from '../../shared/actions';
import { DetailsToastComponent } from '../../shared/overlays';
import { OpenstreetmapToasterService } from './openstreetmap-toaster.service';

/** How the locations of a hexagon are. */
@Component({
  selector: 'vtx-openstreetmap-toaster',
  imports: [DetailsToastComponent, LabelLinkComponent, SummaryFactsComponent, TranslocoPipe],
  template: `
    <vtx-details-toast [of]="details">
      <ng-container toastHeading>
        <i class="fa-solid fa-location-arrow" aria-hidden="true"></i>
        <h2>{{ 'Locations' | transloco }}</h2>
      </ng-container>
      @for (location of details.value(); track $index) {
        <section>
          <h3>
            <i class="fa-solid fa-house" aria-hidden="true"></i>&ngsp;
            <vtx-label-link route="/locations/edit" permissions="locations.edit" [objectId]="location.id">{{
              location.name
            }}</vtx-label-link>
          </h3>
          <vtx-summary-facts [summary]="{ facts: location.facts, tables: [] }" />
        </section>
      }
    </vtx-details-toast>
  `,
  styles: `
    section + section {
      border-block-start: 1px solid var(--vtx-line);
      margin-block-start: var(--vtx-space-3);
      padding-block-start: var(--vtx-space-3);
    }

    h3 {
      font-size: var(--vtx-text-md);
      margin-block-end: var(--vtx-space-2);
    }
  `,
})
export class OpenstreetmapToasterComponent {
  protected readonly details = inject(OpenstreetmapToasterService).details;
}
