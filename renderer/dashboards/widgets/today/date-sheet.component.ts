import { Component, computed, inject, input } from '@angular/core';
import { WidgetCard, type DateDetails } from '../../base-widget';

/** Today as a sheet of a tear-off calendar; the day grows with the card. */
@Component({
  selector: 'vtx-date-sheet',
  template: `
    <div [class]="'month text-bg-' + colour()">{{ date().monthName }}</div>
    <div class="day" [id]="'day-' + widgetId()" [style.font-size]="fontSize()">{{ date().dayNumber }}</div>
    <div [class]="'weekday text-bg-' + colour()">{{ date().weekday }}</div>
  `,
  styleUrl: './date-sheet.component.scss',
})
export class DateSheetComponent {
  readonly date = input.required<DateDetails>();
  readonly widgetId = input.required<string>();
  /** Of the palette. */
  readonly colour = input('primary');
  private readonly card = inject(WidgetCard);
  /** Two digits are a little wider than high. */
  protected readonly fontSize = computed(() => `min(${this.card.size().height / 3.5}px, 75cqi)`);
}
