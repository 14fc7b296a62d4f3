import { NgComponentOutlet, NgTemplateOutlet } from '@angular/common';
import { Component, computed, effect, inject, input, signal, TemplateRef, Type } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { AlertComponent } from '../../shared/forms';
import type { Widget } from '../dashboards.records';
import type { BaseWidgetComponent } from './base-widget.component';
import { Size, WidgetCard } from './widget-card';
import { widgetRegistry } from './widget-registry';

/** The style sheet has the same head and edge. */
const roomIn = ({ width, height }: Size): Size => ({ width: width - 2, height: Math.max(height - 34, 0) });

/** A type that was shown once is drawn at once. */
const fetched = new Map<number, Type<BaseWidgetComponent>>();

/** The card of one widget: its head with title and tools, and the component of its type. */
@Component({
  selector: 'vtx-widget-container',
  imports: [AlertComponent, NgComponentOutlet, NgTemplateOutlet, TranslocoPipe],
  templateUrl: './widget-container.component.html',
  styleUrl: './widget-container.component.scss',
  providers: [WidgetCard],
  host: {
    role: 'group',
    tabindex: '0',
    '[attr.aria-label]': 'heading()',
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
  /** Pointed at or focused once: before that, nobody needs the tools. They would be half of what a tab has to draw. */
  protected readonly isInUse = signal(false);
  protected readonly component = signal<Type<BaseWidgetComponent> | undefined>(undefined);
  protected readonly isUnknown = signal(false);
  protected readonly inputs = computed(() => ({ widgetInput: this.widgetInput(), isReadonly: this.isReadonly() }));

  constructor() {
    const type = computed(() => this.widgetInput().type_id);
    effect(() => this.card.size.set(roomIn(this.size())));
    effect(() => this.place(type()));
  }

  private place(typeId: number): void {
    const load = widgetRegistry.get(typeId);
    this.isUnknown.set(!load);
    this.component.set(fetched.get(typeId));
    if (!load || fetched.has(typeId)) return;
    load().then(
      (component) => {
        fetched.set(typeId, component);
        this.component.set(component);
      },
      (failure: unknown) => {
        console.error('The code of a widget could not be fetched', failure);
        this.isUnknown.set(true);
      },
    );
  }
}
