import { Component } from '@angular/core';

@Component({
  selector: 'vtx-app-header',
  template: ``,
  styles: `
    :host {
      display: flex;
      block-size: var(--vtx-header-height);
      border-block-end: 1px solid var(--vtx-line);
      background: var(--vtx-surface);
      flex: none;
    }
  `,
})
export class AppHeaderComponent {}
