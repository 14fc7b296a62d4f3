import { Component, input } from '@angular/core';

/** How full something is. The figure stands beside it as text. */
@Component({
  selector: 'vtx-usage-bar',
  template: `<div [class]="colour()" [style.inline-size.%]="percentage()"></div>`,
  styles: `
    :host {
      background: var(--vtx-surface-active);
      block-size: 4px;
      border-radius: 2px;
      display: block;
      overflow: hidden;
    }

    div {
      block-size: 100%;
    }
  `,
  host: { 'aria-hidden': 'true' },
})
export class UsageBarComponent {
  readonly percentage = input.required<number>();
  /** The class of a surface, such as "bg-warning". */
  readonly colour = input.required<string>();
}
