import { Component } from '@angular/core';

/** Stands behind the label of a field that must be filled in. */
@Component({
  selector: 'vtx-required-icon',
  template: `<sup><i class="fa-solid fa-asterisk fa-2xs" aria-hidden="true"></i></sup>`,
  styles: `
    :host {
      color: var(--vtx-critical-ink);
      margin-inline-start: 0.125rem;
    }
  `,
})
export class RequiredIconComponent {}
