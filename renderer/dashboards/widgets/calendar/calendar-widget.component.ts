import { Component, inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { angular, ServerRequests } from '../../../shared/requests';
import { BaseWidgetComponent, DateDetails, Widget, widgetFaces, WidgetState } from '../../base-widget';
import { DateSheetComponent } from '../today/date-sheet.component';
import { CalendarWeeks, weeksOf } from './month';

interface CalendarAnswer {
  dateDetails: DateDetails & { weekdayNames?: string[]; days: CalendarWeeks };
}

@Injectable({ providedIn: 'root' })
export class CalendarWidgetService {
  private readonly requests = inject(ServerRequests);

  getCalendarWidget({ id }: Widget): Observable<CalendarAnswer> {
    return this.requests.read('/dashboards/calendarWidget.json', { ...angular, widgetId: id });
  }
}

@Component({
  selector: 'vtx-calendar-widget',
  imports: [DateSheetComponent, widgetFaces],
  template: `
    <vtx-widget-faces>
      <ng-template [vtxFront]="calendar" let-answer>
        @let date = answer.dateDetails;
        <div class="sides">
          <vtx-date-sheet [date]="date" [widgetId]="widgetInput().id" />
          <table>
            @if (date.weekdayNames; as names) {
              <thead>
                <tr>
                  @for (name of names; track $index) {
                    <th>{{ name }}</th>
                  }
                </tr>
              </thead>
            }
            <tbody>
              @for (week of weeksOf(date.days); track $index) {
                <tr>
                  @for (day of week; track $index) {
                    <td [class.other-month]="!day.isInMonth">
                      @if (day.isInMonth && day.day === +date.dayNumber) {
                        <span class="badge bg-primary" aria-current="date">{{ day.day }}</span>
                      } @else {
                        {{ day.day }}
                      }
                    </td>
                  }
                </tr>
              }
            </tbody>
          </table>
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
