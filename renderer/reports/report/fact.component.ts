import { Component, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';

/** One line of `<dl>`: what it is, and inside what it is set to. */
@Component({
  selector: 'div[vtxFact]',
  imports: [TranslocoPipe],
  template: `
    <dt>{{ vtxFact() | transloco }}</dt>
    <dd><ng-content /></dd>
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--vtx-space-2);
      grid-template-columns: minmax(8rem, 2fr) 3fr;
      padding-block: 0.1875rem;
    }

    dt {
      color: var(--vtx-ink-muted);
      font-weight: 400;
    }

    dd {
      margin: 0;
      min-inline-size: 0;
      overflow-wrap: anywhere;
    }
  `,
})
export class FactComponent {
  /** English; translated here. */
  readonly vtxFact = input.required<string>();
}
