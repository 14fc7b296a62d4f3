import { Component, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';

/** How much availability was lost since the period before; nothing where there was no loss. */
@Component({
  selector: 'vtx-decline',
  imports: [TranslocoPipe],
  template: `
    @if (value() > 0) {
      <small class="text-danger vtx-figures" [title]="'Loss since the period before' | transloco">
        <i class="fa-solid fa-caret-down" aria-hidden="true"></i>{{ value().toFixed(2) }}%
      </small>
    }
  `,
})
export class DeclineComponent {
  /** In percent. */
  readonly value = input.required<number>();
}
