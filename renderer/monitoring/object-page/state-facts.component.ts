import { Component, computed, inject, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { TimeAges } from '../../shared/time';
import { isCheckedHere, ObjectView } from './object-view';

/** Since when an object is in its state, and how its checks go. */
@Component({
  selector: 'vtx-state-facts',
  imports: [TranslocoPipe],
  template: `
    <dl>
      <div>
        <dt>{{ 'State since' | transloco }}</dt>
        <dd [title]="withAge(status().last_state_change_user, status().last_state_change)">
          <time>{{ status().last_state_change }}</time>
        </dd>
      </div>
      <div>
        <dt>{{ 'Last check' | transloco }}</dt>
        <dd [title]="withAge(status().lastCheckUser, status().lastCheck)">
          <time>{{ status().lastCheck }}</time>
        </dd>
      </div>
      <div>
        <dt>{{ 'Next check' | transloco }}</dt>
        @if (isCheckedHere()) {
          <dd>
            <time [title]="withAge(status().nextCheckUser, status().nextCheck)">{{ status().nextCheck }}</time>
            @if (isLate()) {
              &ngsp;<small [title]="'Latency' | transloco">(+ {{ status().latency }} )</small>
            }
          </dd>
        } @else if (view().isSatelliteHost) {
          <dd>{{ 'Planned by the satellite' | transloco }}</dd>
        } @else {
          <dd>{{ 'n/a' | transloco }}</dd>
        }
      </div>
      <div>
        <dt>{{ 'State type' | transloco }}</dt>
        <dd>
          <b [class.soft]="!status().isHardstate">{{ (status().isHardstate ? 'Hard' : 'Soft') | transloco }}</b>&ngsp;
          <span class="vtx-figures">({{ status().current_check_attempt }} /{{ status().max_check_attempts }})</span>
        </dd>
      </div>
    </dl>
  `,
  styleUrl: './state-facts.component.scss',
})
export class StateFactsComponent {
  readonly view = input.required<ObjectView>();
  private readonly ages = inject(TimeAges);
  protected readonly status = computed(() => this.view().status);
  protected readonly isCheckedHere = computed(() => isCheckedHere(this.view()));
  protected readonly isLate = computed(() => Number(this.status().latency) >= 1);

  /** The time as the user's own settings write it, and how long ago it was. */
  protected withAge(userTime: string | undefined, time: string | undefined): string {
    return [userTime, this.ages.inWords(time)].filter(Boolean).join(' · ');
  }
}
