import { Component } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';

@Component({
  selector: 'vtx-no-records',
  imports: [TranslocoPipe],
  template: `{{ 'No entries match the selection' | transloco }}`,
  styles: `
    :host {
      color: var(--vtx-ink-muted);
      display: block;
      padding: var(--vtx-space-5) var(--vtx-space-4);
      text-align: center;
    }
  `,
})
export class NoRecordsComponent {}
