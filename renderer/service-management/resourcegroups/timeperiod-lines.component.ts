import { Component, computed, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { dayNames } from '../../monitoring/hover-details/week';
import { LabelLinkComponent } from '../../shared/actions';
import type { TimeperiodOfGroup } from './resourcegroups.records';
import { weekLines } from './resourcegroups.rules';

/** On which days and at which times a group's resources are reported. */
@Component({
  selector: 'vtx-timeperiod-lines',
  imports: [LabelLinkComponent, TranslocoPipe],
  template: `
    @let period = timeperiod();
    <vtx-label-link route="/timeperiods/edit" permissions="timeperiods.edit" [objectId]="timeperiodId()">{{
      period.name
    }}</vtx-label-link>
    @for (line of lines(); track line.first) {
      <div class="line">
        <span
          >{{ dayNames[line.first - 1]! | transloco }}
          @if (line.last > line.first) {
            – {{ dayNames[line.last - 1]! | transloco }}
          }
        </span>
        <span>{{ line.times }}</span>
      </div>
    } @empty {
      <div class="text-muted">{{ 'This time period has no times' | transloco }}</div>
    }
    @if (period.calendar; as calendar) {
      <div>
        <i class="fa-solid fa-calendar-days text-muted" aria-hidden="true"></i>
        <vtx-label-link route="/calendars/edit" permissions="calendars.edit" [objectId]="period.calendar_id">{{
          calendar.name
        }}</vtx-label-link>
      </div>
    }
  `,
  styles: `
    :host {
      border-block-start: 1px dashed var(--vtx-line-strong);
      display: block;
      margin-block-start: 2px;
    }

    .line {
      color: var(--vtx-ink-muted);
      column-gap: var(--vtx-space-2);
      display: flex;
      flex-wrap: wrap;
      font-size: var(--vtx-text-sm);
    }
  `,
})
export class TimeperiodLinesComponent {
  readonly timeperiodId = input.required<number>();
  readonly timeperiod = input.required<TimeperiodOfGroup>();
  protected readonly dayNames = dayNames;
  protected readonly lines = computed(() => weekLines(this.timeperiod().timeperiod_timeranges));
}
