import { Component, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';

/** The card of one object in a form that saves several. */
@Component({
  selector: 'vtx-row-card',
  imports: [TranslocoPipe],
  template: `
    <section class="card">
      <div class="card-header">
        <span>{{ label() }}</span>
        <h2>{{ name() }}</h2>
        @if (note()) {
          <span>({{ note() }})</span>
        }
        @if (saved()) {
          <span class="saved"
            ><i class="fa-solid fa-check" aria-hidden="true"></i> {{ 'created successfully' | transloco }}</span
          >
        }
      </div>
      <div class="card-body"><ng-content /></div>
    </section>
  `,
  styles: `
    :host {
      display: block;
    }

    .card-header {
      align-items: baseline;
      color: var(--vtx-ink-muted);
      display: flex;
      flex-wrap: wrap;
      gap: var(--vtx-space-1) var(--vtx-space-2);
    }

    h2 {
      color: var(--vtx-ink);
      font-size: var(--vtx-text-lg);
      margin: 0;
      overflow-wrap: anywhere;
    }

    .saved {
      color: var(--vtx-ok-ink);
      margin-inline-start: auto;
    }

    .card-body {
      align-items: start;
      display: grid;
      gap: var(--vtx-space-4) var(--vtx-space-5);
      grid-template-columns: repeat(auto-fit, minmax(min(20rem, 100%), 1fr));
    }
  `,
})
export class RowCardComponent {
  readonly label = input.required<string>();
  readonly name = input.required<string>();
  readonly note = input('');
  /** The server took this one already, while it refused others. */
  readonly saved = input(false);
}
