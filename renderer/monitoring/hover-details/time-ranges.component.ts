import { Component, computed, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { valuesOf } from '../../shared/records';
import { dayNames, TimeperiodDetails, weekOf } from './week';

/** The ranges of a time period, Monday first: each in a line of its own. */
@Component({
  selector: 'vtx-time-ranges',
  imports: [TranslocoPipe],
  template: `
    @for (ranges of week(); track $index) {
      @let day = dayNames[$index]!;
      @for (range of ranges; track $index) {
        <div>
          <span>{{ day | transloco }}</span>
          <time>{{ range.start }} – {{ range.end }}</time>
        </div>
      }
    }
  `,
  styles: `
    :host {
      column-gap: var(--vtx-space-2);
      display: grid;
      grid-template-columns: minmax(max-content, 5fr) minmax(max-content, 7fr);
    }

    div {
      display: contents;
    }

    time {
      white-space: nowrap;
    }
  `,
})
export class TimeRangesComponent {
  /** As the server sends them. */
  readonly ranges = input<TimeperiodDetails['timeperiod_timeranges'] | null>();
  protected readonly dayNames = dayNames;
  protected readonly week = computed(() => weekOf(valuesOf(this.ranges())));
}
