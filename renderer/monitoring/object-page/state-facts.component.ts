import { Component, computed, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { AgeComponent } from '../../shared/time';
import { isCheckedHere, ObjectView } from './object-view';

/** Since when an object is in its state, and how its checks go. */
@Component({
  selector: 'vtx-state-facts',
  imports: [AgeComponent, TranslocoPipe],
  template: `
    <dl>
      <div>
        <dt>{{ 'State since' | transloco }}</dt>
        <dd [title]="status().last_state_change_user ?? ''">
          <time>{{ status().last_state_change }}</time> <vtx-age [time]="status().last_state_change" />
        </dd>
      </div>
      <div>
        <dt>{{ 'Last check' | transloco }}</dt>
        <dd [title]="status().lastCheckUser ?? ''">
          <time>{{ status().lastCheck }}</time> <vtx-age [time]="status().lastCheck" />
        </dd>
      </div>
      <div>
        <dt>{{ 'Next check' | transloco }}</dt>
        @if (isCheckedHere()) {
          <dd [title]="status().nextCheckUser ?? ''">
            <time>{{ status().nextCheck }}</time>
            @if (isLate()) {
              <small [title]="'Latency' | transloco">(+ {{ status().latency }} )</small>
            } @else {
              <vtx-age [time]="status().nextCheck" />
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
          <b [class.soft]="!status().isHardstate">{{ (status().isHardstate ? 'Hard' : 'Soft') | transloco }}</b>
          <span class="vtx-figures">({{ status().current_check_attempt }} /{{ status().max_check_attempts }})</span>
        </dd>
      </div>
    </dl>
  `,
  styleUrl: './state-facts.component.scss',
})
export class StateFactsComponent {
  readonly view = input.required<ObjectView>();
  protected readonly status = computed(() => this.view().status);
  protected readonly isCheckedHere = computed(() => isCheckedHere(this.view()));
  protected readonly isLate = computed(() => Number(this.status().latency) >= 1);
}
