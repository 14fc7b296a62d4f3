import { NgComponentOutlet, NgTemplateOutlet } from '@angular/common';
import { Component, computed, effect, ElementRef, inject, input, signal, TemplateRef } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { AlertComponent } from '../../shared/forms';
import { OneOfMany } from '../../shared/loaders';
import type { Widget } from '../dashboards.records';
import { WidgetBrokenComponent } from './widget-broken.component';
import { Size, WidgetCard } from './widget-card';
import { codeOf } from './widget-code';

/** The card of one widget: its head with title and tools, and the component of its type. */
@Component({
  selector: 'vtx-widget-container',
  imports: [AlertComponent, NgComponentOutlet, NgTemplateOutlet, TranslocoPipe, WidgetBrokenComponent],
  templateUrl: './widget-container.component.html',
  styleUrl: './widget-container.component.scss',
  providers: [WidgetCard, { provide: OneOfMany, useValue: true }],
  host: {
    role: 'group',
    tabindex: '0',
    '[attr.aria-label]': 'heading()',
    '[class.grown]': 'card.grown()',
    '[class.wide]': 'card.grown()?.isWide',
    '[style.--height.px]': 'card.grown()?.height',
    '(pointerenter)': 'isInUse.set(true)',
    '(focusin)': 'isInUse.set(true)',
  },
})
export class WidgetContainerComponent {
  readonly widgetInput = input.required<Widget>();
  readonly isReadonly = input(false);
  /** Title and colour stand beside the record: a new one loads nothing again. */
  readonly heading = input.required<string>();
  readonly colour = input('widget-default');
  /** Of the whole card. Nobody measures it: with 30 cards on a tab, that would cost as much as drawing them. */
  readonly size = input<Size>({ width: 0, height: 0 });
  /** The user may not see this type, or the server has lost its module. */
  readonly isAvailable = input(true);
  /** What the page offers for each card, beside the settings. */
  readonly tools = input<TemplateRef<unknown>>();

  readonly card = inject(WidgetCard);
  /** Pointed at or focused once: before that, nobody needs the page's tools. They would be half of what a tab has to draw. */
  protected readonly isInUse = signal(false);
  private readonly code = computed(() => codeOf(this.widgetInput().type_id));
  protected readonly component = computed(() => this.code()());
  readonly isSettled = computed(() => !this.isAvailable() || this.component() === null || this.card.isSettled());
  protected readonly inputs = computed(() => ({ widgetInput: this.widgetInput(), isReadonly: this.isReadonly() }));

  constructor() {
    this.card.outer = this.size;
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    effect(() => {
      const focused = this.card.flipped() ? null : document.activeElement;
      // The settings face would take the keyboard's focus along
      if (focused?.closest('form') && element.contains(focused)) element.focus({ preventScroll: true });
    });
  }
}
