import { Component } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { marker } from '../../shared/translation/marker';

@Component({
  selector: 'vtx-state-legend',
  imports: [TranslocoPipe],
  template: `
    @for (entry of entries; track entry.look) {
      <span
        ><i [class]="'fa-solid fa-square vtx-swatch ' + entry.look" aria-hidden="true"></i>
        {{ entry.label | transloco }}</span
      >
    }
  `,
  styles: `
    :host {
      color: var(--vtx-ink-muted);
      display: flex;
      flex-wrap: wrap;
      font-size: var(--vtx-text-sm);
      gap: var(--vtx-space-1) var(--vtx-space-3);
    }
  `,
})
export class StateLegendComponent {
  protected readonly entries = [
    { look: 'ok', label: marker('Ok') },
    { look: 'warning', label: marker('Warning') },
    { look: 'critical', label: marker('Critical') },
    { look: 'unknown', label: marker('Unknown') },
    { look: 'text-primary', label: marker('Not monitored') },
  ];
}
