import { Directive, inject, input } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { Widget } from '../dashboards.records';
import { WidgetCard } from './widget-card';
import { LayoutItem, ResizeEnd, WidgetsService } from './widgets.service';

/** What every widget is given by the container that places it. */
@Directive({ selector: 'vtx-base-widget' })
export abstract class BaseWidgetComponent {
  readonly widgetInput = input.required<Widget>();
  /** Another user's tab: its widgets show, but can't be set up. */
  readonly isReadonly = input(false);
  readonly card = inject(WidgetCard);

  constructor() {
    const widgets = inject(WidgetsService);
    // Hardly any widget needs them, and a tab can hold many
    if (this.resizeWidget)
      widgets.onResizeEnded$.pipe(takeUntilDestroyed()).subscribe((event) => {
        if (event.layoutItem.id === this.widgetInput().id) this.resizeWidget!(event);
      });
    if (this.layoutUpdate)
      widgets.onLayoutUpdated$.pipe(takeUntilDestroyed()).subscribe((layout) => this.layoutUpdate!(layout));
  }

  /** For drawings that have to be told that this widget has another size; `card.size` is enough for all others. */
  protected resizeWidget?(event: ResizeEnd): void;

  protected layoutUpdate?(layout: readonly LayoutItem[]): void;
}
