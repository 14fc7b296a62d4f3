import { Component, computed, inject, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { TimeRangesComponent } from '../../monitoring/hover-details';
import type { TimeperiodDetails } from '../../monitoring/hover-details/week';
import { LabelLinkComponent } from '../../shared/actions';
import { AuthService } from '../../shared/session/auth.service';
import { reportPicture } from './report-picture';

/** How each report begins: the time of the week that it counts, and the sender's logo. */
@Component({
  selector: 'vtx-report-head',
  imports: [LabelLinkComponent, TimeRangesComponent, TranslocoPipe],
  template: `
    <div>
      <h3>{{ 'Evaluated time period' | transloco }}</h3>
      <vtx-label-link route="/timeperiods/edit" permissions="timeperiods.edit" [objectId]="timeperiod()?.id">{{
        timeperiod()?.name
      }}</vtx-label-link>
      <vtx-time-ranges [ranges]="timeperiod()?.timeperiod_timeranges" />
    </div>
    <div><ng-content /></div>
    @if (logo(); as address) {
      <img width="200" alt="logo" [src]="address" />
    }
  `,
  styleUrl: './report-head.component.scss',
})
export class ReportHeadComponent {
  readonly timeperiod = input<(Partial<TimeperiodDetails> & { id?: number }) | null>();
  readonly logoUrl = input<string | null>();
  private readonly auth = inject(AuthService);
  protected readonly logo = computed(() => reportPicture(this.logoUrl(), this.auth.serverURL));
}
