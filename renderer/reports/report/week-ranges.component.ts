import { Component, computed, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { dayNames, TimeperiodDetails, weekOf } from '../../monitoring/hover-details/week';
import { valuesOf } from '../../shared/records';

/** The time of a week that counts: one column for each day, Monday first. */
@Component({
  selector: 'vtx-week-ranges',
  imports: [TranslocoPipe],
  template: `
    <table>
      <thead>
        <tr>
          @for (day of dayNames; track day) {
            <th scope="col">{{ day | transloco }}</th>
          }
        </tr>
      </thead>
      <tbody>
        <tr>
          @for (ranges of week(); track $index) {
            <td [class.free]="ranges.length === 0">
              @for (range of ranges; track $index) {
                <time>{{ range.start }} – {{ range.end }}</time>
              } @empty {
                <i class="fa-solid fa-minus" aria-hidden="true"></i>
              }
            </td>
          }
        </tr>
      </tbody>
    </table>
  `,
  styleUrl: './week-ranges.component.scss',
})
export class WeekRangesComponent {
  /** Of the time period, as the server sends them. */
  readonly ranges = input<TimeperiodDetails['timeperiod_timeranges'] | null>();
  protected readonly dayNames = dayNames;
  protected readonly week = computed(() => weekOf(valuesOf(this.ranges())));
}
