import { Component, computed, inject, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import type { TimeperiodDetails } from '../../monitoring/hover-details/week';
import { LabelLinkComponent } from '../../shared/actions';
import { AuthService } from '../../shared/session/auth.service';
import { reportPicture } from './report-picture';
import { WeekRangesComponent } from './week-ranges.component';

/** How each report begins: what it is about, the time of the week that it counts, and the sender's logo. */
@Component({
  selector: 'vtx-report-head',
  imports: [LabelLinkComponent, TranslocoPipe, WeekRangesComponent],
  template: `
    <header>
      <div>
        <h2>{{ heading() }}</h2>
        <ng-content />
      </div>
      @if (logo(); as address) {
        <img width="200" alt="logo" [src]="address" />
      }
    </header>
    <h3>
      {{ 'Evaluated time period' | transloco }}
      @if (timeperiod()?.name; as name) {
        <small>
          <vtx-label-link route="/timeperiods/edit" permissions="timeperiods.edit" [objectId]="timeperiod()?.id">{{
            name
          }}</vtx-label-link>
        </small>
      }
    </h3>
    <vtx-week-ranges [ranges]="timeperiod()?.timeperiod_timeranges" />
  `,
  styleUrl: './report-head.component.scss',
})
export class ReportHeadComponent {
  readonly heading = input('');
  readonly timeperiod = input<(Partial<TimeperiodDetails> & { id?: number }) | null>();
  readonly logoUrl = input<string | null>();
  private readonly auth = inject(AuthService);
  protected readonly logo = computed(() => reportPicture(this.logoUrl(), this.auth.serverURL));
}
