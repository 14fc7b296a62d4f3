import { Component, computed, inject } from '@angular/core';
import { asRecord } from '../../../shared/records';
import { BaseWidgetComponent, widgetFaces } from '../../base-widget';
import { MonthTableComponent } from '../../widgets/calendar/month-table.component';
import { weeksOf } from '../../widgets/calendar/month';
import { DateSheetComponent } from '../../widgets/today/date-sheet.component';
import { oneSlaOf, SlaChoiceComponent, SlaTitleComponent } from './sla-parts.component';
import { SlaCalendarWidgetService } from './sla-widget.services';

/** How an agreement was kept on each day of the month. */
@Component({
  selector: 'vtx-sla-calendar-widget',
  imports: [DateSheetComponent, MonthTableComponent, SlaChoiceComponent, SlaTitleComponent, widgetFaces],
  template: `
    <vtx-widget-faces>
      <ng-template [vtxFront]="agreement" let-answer>
        @if (answer.sla; as sla) {
          <vtx-sla-title [id]="answer.config.Sla.id" [sla]="sla" />
          @if (month(); as month) {
            <div class="sides">
              @if (card.size().width > 300) {
                <vtx-date-sheet [date]="month.sheet" [colour]="month.colour" [widgetId]="widgetInput().id" />
              }
              <vtx-month-table
                [weekdayNames]="month.weekdayNames"
                [weeks]="month.weeks"
                [today]="month.sheet.dayNumber"
              />
            </div>
          }
        } @else {
          <vtx-widget-empty [isReadonly]="isReadonly()" />
        }
      </ng-template>
      <ng-template vtxSettings>
        <vtx-sla-choice [field]="agreement.fields.Sla.id" [widgetId]="widgetInput().id" />
      </ng-template>
    </vtx-widget-faces>
  `,
  styles: `
    .sides {
      block-size: calc(100% - 2rem);
      display: grid;
      gap: var(--vtx-space-3);
      grid-auto-flow: column;
      grid-template-columns: minmax(0, 4fr);
      grid-auto-columns: minmax(0, 8fr);
    }
  `,
})
export class SlaCalendarWidgetComponent extends BaseWidgetComponent {
  protected readonly agreement = oneSlaOf(this, inject(SlaCalendarWidgetService));
  protected readonly month = computed(() => {
    const { dateDetails, slaStatusLog } = this.agreement.content.value() ?? {};
    const date = asRecord(dateDetails);
    const log = asRecord(slaStatusLog) ?? {};
    if (!date) return undefined;
    const yesterday = log[date.yesterday_timestamp];
    return {
      // The sheet says how yesterday went: today isn't over
      sheet: {
        dayNumber: date.dayNumber,
        monthName: date.monthName ?? '',
        weekday: yesterday ? `${date.weekday}\n${yesterday.lowestValue} %` : date.weekday,
      },
      colour: yesterday ? paletteColour(yesterday.class) : 'primary',
      weekdayNames: date.weekdayNames,
      weeks: weeksOf(date.days, ({ timestamp }) => {
        const result = timestamp ? log[timestamp] : undefined;
        return result && { colour: paletteColour(result.class), text: `${result.lowestValue} %` };
      }),
    };
  });
}

const palette = ['primary', 'secondary', 'success', 'danger', 'warning', 'info'];

/** The server names a colour of the palette; any other word must not become a class. */
const paletteColour = (name: string): string => palette.find((colour) => name.endsWith(colour)) ?? 'secondary';
