import { Component, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { TimeRangesComponent } from '../../monitoring/hover-details';
import { LabelLinkComponent } from '../../shared/actions';
import { valuesOf } from '../../shared/records';
import type { TimeperiodOfGroup } from './resourcegroups.records';

/** On which days and at which times a group's resources are reported. */
@Component({
  selector: 'vtx-timeperiod-lines',
  imports: [LabelLinkComponent, TimeRangesComponent, TranslocoPipe],
  template: `
    @let period = timeperiod();
    <vtx-label-link route="/timeperiods/edit" permissions="timeperiods.edit" [objectId]="timeperiodId()">{{
      period.name
    }}</vtx-label-link>
    <vtx-time-ranges [ranges]="period.timeperiod_timeranges" />
    @if (valuesOf(period.timeperiod_timeranges).length === 0) {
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

    vtx-time-ranges {
      color: var(--vtx-ink-muted);
      font-size: var(--vtx-text-sm);
    }
  `,
})
export class TimeperiodLinesComponent {
  readonly timeperiodId = input.required<number>();
  readonly timeperiod = input.required<TimeperiodOfGroup>();
  protected readonly valuesOf = valuesOf;
}
