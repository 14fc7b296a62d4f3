import { Component, input } from '@angular/core';
import type { MonthDay } from './month';

/** The days of a month, with today and those that are marked. */
@Component({
  selector: 'vtx-month-table',
  template: `
    <table>
      @if (weekdayNames(); as names) {
        <thead>
          <tr>
            @for (name of names; track $index) {
              <th>{{ name }}</th>
            }
          </tr>
        </thead>
      }
      <tbody>
        @for (week of weeks(); track $index) {
          <tr>
            @for (day of week; track $index) {
              <td [class.other-month]="!day.isInMonth">
                @if (day.isInMonth && day.day === +today()) {
                  <span class="badge bg-primary" aria-current="date">{{ day.day }}</span>
                } @else if (day.mark; as mark) {
                  <span [className]="'badge w-100 text-bg-' + mark.colour" [title]="mark.text">{{ day.day }}</span>
                } @else {
                  {{ day.day }}
                }
              </td>
            }
          </tr>
        }
      </tbody>
    </table>
  `,
  styleUrl: './month-table.component.scss',
})
export class MonthTableComponent {
  readonly weekdayNames = input<readonly string[]>();
  readonly weeks = input.required<readonly (readonly MonthDay[])[]>();
  readonly today = input.required<number | string>();
}
