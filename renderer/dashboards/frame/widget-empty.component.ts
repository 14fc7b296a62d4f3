import { Component, inject, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { marker } from '../../shared/translation/marker';
import { WidgetCard } from './widget-card';

/** The front face of a widget that has nothing to show before it is set up, or set up otherwise. */
@Component({
  selector: 'vtx-widget-empty',
  imports: [TranslocoPipe],
  template: `
    {{ text() | transloco }}
    @if (!isReadonly()) {
      <button type="button" class="btn btn-sm btn-default" (click)="card.flipped.set(true)">
        {{ 'Settings' | transloco }}
      </button>
    }
  `,
  styles: `
    :host {
      align-content: center;
      align-items: center;
      block-size: 100%;
      color: var(--vtx-ink-muted);
      display: flex;
      flex-wrap: wrap;
      gap: var(--vtx-space-2);
      justify-content: center;
    }
  `,
})
export class WidgetEmptyComponent {
  readonly isReadonly = input(false);
  readonly text = input<string>(marker('Not set up yet.'));
  protected readonly card = inject(WidgetCard);
}
