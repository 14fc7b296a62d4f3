import { Component, input, signal } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';

/** A secret that stands in the page only after it was asked for. */
@Component({
  selector: 'vtx-secret',
  imports: [TranslocoPipe],
  template: `
    @if (shown()) {
      <span>{{ value() }}</span>
    } @else {
      <span aria-hidden="true">••••••</span>
    }
    <button type="button" class="btn btn-sm btn-link p-0 align-baseline" (click)="shown.set(!shown())">
      {{ (shown() ? 'Hide value' : 'Show value') | transloco }}
    </button>
  `,
})
export class SecretComponent {
  readonly value = input.required<unknown>();
  protected readonly shown = signal(false);
}
