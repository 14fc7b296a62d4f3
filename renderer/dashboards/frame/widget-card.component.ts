import { afterNextRender, Component, DestroyRef, ElementRef, inject, input, signal, viewChild } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { AlertComponent } from '../../shared/forms';
import type { Widget } from '../dashboards.records';
import { WidgetCard } from './widget-card';
import { WidgetContainerComponent } from './widget-container.component';

/** A change of size counts when it has rested: drags and the grid's own motion come in many steps. */
const restTime = 150;

/** The card of one widget: its head with title and tools, and the widget. */
@Component({
  selector: 'vtx-widget-card',
  imports: [AlertComponent, TranslocoPipe, WidgetContainerComponent],
  templateUrl: './widget-card.component.html',
  styleUrl: './widget-card.component.scss',
  providers: [WidgetCard],
})
export class WidgetCardComponent {
  readonly widget = input.required<Widget>();
  readonly isReadonly = input(false);
  /** Title and colour stand beside the record: a new one loads nothing again. */
  readonly heading = input.required<string>();
  readonly colour = input('widget-default');
  /** The user may not see this type, or the server has lost its module. */
  readonly isAvailable = input(true);

  readonly card = inject(WidgetCard);
  private readonly body = viewChild.required<ElementRef<HTMLElement>>('body');
  /** A widget begins when its room is known: lists ask for as many rows as fit. */
  protected readonly isMeasured = signal(false);

  constructor() {
    const destroyRef = inject(DestroyRef);
    afterNextRender(() => {
      const element = this.body().nativeElement;
      const measure = (): void => {
        this.card.size.set({ width: element.clientWidth, height: element.clientHeight });
        this.isMeasured.set(true);
      };
      // Pages without a layout, as in tests, have no observers either
      if (typeof ResizeObserver === 'undefined') return measure();
      let rest: ReturnType<typeof setTimeout> | undefined;
      const observer = new ResizeObserver(() => {
        clearTimeout(rest);
        if (!this.isMeasured()) measure();
        else rest = setTimeout(measure, restTime);
      });
      observer.observe(element);
      destroyRef.onDestroy(() => {
        observer.disconnect();
        clearTimeout(rest);
      });
    });
  }
}
