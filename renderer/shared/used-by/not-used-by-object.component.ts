import { Component } from '@angular/core';

/** Says that no other object uses the one shown; stands in the place of the table. */
@Component({
  selector: 'vtx-not-used-by-object',
  template: `<p><ng-content /></p>`,
  styles: `
    :host {
      display: block;
    }

    p {
      color: var(--vtx-critical-ink);
      font-style: italic;
      margin: 3rem 0;
      text-align: center;
    }
  `,
})
export class NotUsedByObjectComponent {}
