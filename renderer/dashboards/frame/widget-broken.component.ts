import { Component, effect, inject, input, output, untracked } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { PageTimer } from '../../shared/time';
import type { Widget } from '../dashboards.records';
import { WidgetCard } from './widget-card';
import { retryTime } from './widget-state';

/** Stands in for a widget that can't draw what the server said. The widget begins anew, also by itself. */
@Component({
  selector: 'vtx-widget-broken',
  imports: [TranslocoPipe],
  template: `
    <p role="alert">
      <i class="fa-solid fa-triangle-exclamation" aria-hidden="true"></i>
      {{ 'The data could not be shown.' | transloco }}
      <button type="button" class="btn btn-sm btn-default" (click)="tryAgain()">{{ 'Try again' | transloco }}</button>
    </p>
  `,
  styles: `
    p {
      align-items: center;
      display: flex;
      flex-wrap: wrap;
      gap: var(--vtx-space-2);
      margin: 0;
      padding: var(--vtx-space-2) var(--vtx-space-3);
    }
  `,
})
export class WidgetBrokenComponent {
  /** A new one comes with each load of the tab. */
  readonly record = input.required<Widget>();
  readonly retry = output<void>();
  private readonly card = inject(WidgetCard);

  constructor() {
    new PageTimer({ tick: () => this.tryAgain() }).every(retryTime);
    let isFirst = true;
    effect(() => {
      this.record();
      // Other settings may be all that it needs
      this.card.flipped();
      if (!isFirst) untracked(() => this.retry.emit());
      isFirst = false;
    });
  }

  protected tryAgain(): void {
    this.card.flipped.set(false);
    this.retry.emit();
  }
}
