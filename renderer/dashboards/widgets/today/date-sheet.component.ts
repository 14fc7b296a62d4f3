import { Component, computed, inject, input } from '@angular/core';
import { WidgetCard, type DateDetails } from '../../base-widget';

/** Today as a sheet of a tear-off calendar; the day grows with the card. */
@Component({
  selector: 'vtx-date-sheet',
  template: `
    <div [class]="'month text-bg-' + colour()">{{ date().monthName }}</div>
    <div class="day" [id]="'day-' + widgetId()" [style.font-size.px]="fontSize()">{{ date().dayNumber }}</div>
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
  protected readonly fontSize = computed(() => {
    const { width, height } = this.card.size();
    return Math.min(height / 3.5, width / 4);
  });
}
