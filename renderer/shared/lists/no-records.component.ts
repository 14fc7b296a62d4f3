import { Component, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';

@Component({
  selector: 'vtx-no-records',
  imports: [TranslocoPipe],
  template: `{{ text() || 'No entries match the selection' | transloco }}`,
  styles: `
    :host {
      color: var(--vtx-ink-muted);
      display: block;
      padding: var(--vtx-space-5) var(--vtx-space-4);
      text-align: center;
    }
  `,
})
export class NoRecordsComponent {
  /** In place of the usual one. */
  readonly text = input<string>();
}
