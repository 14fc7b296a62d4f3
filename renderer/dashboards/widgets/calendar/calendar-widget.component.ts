import { Component, inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { angular, ServerRequests } from '../../../shared/requests';
import { BaseWidgetComponent, DateDetails, Widget, widgetFaces, WidgetState } from '../../base-widget';
import { DateSheetComponent } from '../today/date-sheet.component';
import { CalendarWeeks, weeksOf } from './month';
import { MonthTableComponent } from './month-table.component';

interface CalendarAnswer {
  dateDetails: DateDetails & { weekdayNames?: string[]; days: CalendarWeeks };
}

@Injectable({ providedIn: 'root' })
export class CalendarWidgetService {
  private readonly requests = inject(ServerRequests);

  getCalendarWidget({ id }: Widget): Observable<CalendarAnswer> {
    return this.requests.read(
      '/dashboards/calendarWidget.json',
      { ...angular, widgetId: id },
      { expects: ['dateDetails'] },
    );
  }
}

@Component({
  selector: 'vtx-calendar-widget',
  imports: [DateSheetComponent, MonthTableComponent, widgetFaces],
  template: `
    <vtx-widget-faces>
      <ng-template [vtxFront]="calendar" let-answer>
        @let date = answer.dateDetails;
        <div class="sides">
          <!-- In a small card the month says it alone -->
          @if (card.size().width > 280) {
            <vtx-date-sheet [date]="date" [widgetId]="widgetInput().id" />
          }
          <vtx-month-table [weekdayNames]="date.weekdayNames" [weeks]="weeksOf(date.days)" [today]="date.dayNumber" />
        </div>
      </ng-template>
    </vtx-widget-faces>
  `,
  styleUrl: './calendar-widget.component.scss',
})
export class CalendarWidgetComponent extends BaseWidgetComponent {
  private readonly service = inject(CalendarWidgetService);
  protected readonly calendar = new WidgetState(this, {
    load: () => this.service.getCalendarWidget(this.widgetInput()),
  });
  protected readonly weeksOf = weeksOf;
}
