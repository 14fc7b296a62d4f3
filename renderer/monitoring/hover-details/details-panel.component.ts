import { Component, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { SkeletonComponent } from '../../shared/loaders/skeleton.component';

export interface DetailsRow {
  /** An English source text. */
  label: string;
  value: string | number | null | undefined;
}

/** What a hover panel shows: a heading with labelled values, or grey bars of these widths while there are no rows. */
@Component({
  selector: 'vtx-details-panel',
  imports: [SkeletonComponent, TranslocoPipe],
  template: `
    @if (rows(); as rows) {
      <h6>
        {{ heading() | transloco }}
        @if (addition(); as addition) {
          ({{ addition | transloco }})
        }
      </h6>
      <dl>
        @for (row of rows; track row.label) {
          <dt>{{ row.label | transloco }}:</dt>
          <dd>{{ row.value }}</dd>
        }
      </dl>
    } @else {
      <vtx-skeleton class="mb-2" height="2rem" />
      @for (width of barWidths(); track $index) {
        <vtx-skeleton class="mb-2" [width]="width" />
      }
    }
  `,
  styleUrl: './details-panel.component.scss',
})
export class DetailsPanelComponent {
  readonly heading = input('');
  readonly addition = input('');
  readonly rows = input<readonly DetailsRow[]>();
  readonly barWidths = input<readonly string[]>([]);
}
