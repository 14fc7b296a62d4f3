import { Component, computed, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { TooltipDirective } from '../../shared/overlays';
import { isCheckedHere, ObjectView } from './object-view';

/** Since when an object is in its state, and how its checks go. */
@Component({
  selector: 'vtx-state-facts',
  imports: [TooltipDirective, TranslocoPipe],
  template: `
    <div>
      <dt>{{ 'State since' | transloco }}</dt>
      <dd [title]="status().last_state_change_user ?? ''">{{ status().last_state_change }}</dd>
    </div>
    <div class="check">
      <dt>{{ 'Last check' | transloco }}</dt>
      <dd [title]="status().lastCheckUser ?? ''">{{ status().lastCheck }}</dd>
    </div>
    <div class="check">
      <dt>{{ 'Next check' | transloco }}</dt>
      @if (isCheckedHere()) {
        <dd [title]="status().nextCheckUser ?? ''">
          {{ status().nextCheck }}
          @if (isLate()) {
            <small [vtxTooltip]="'Latency' | transloco">(+ {{ status().latency }} )</small>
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
        ({{ status().current_check_attempt }} /{{ status().max_check_attempts }})
      </dd>
    </div>
  `,
  styleUrl: './state-facts.component.scss',
  host: { role: 'list' },
})
export class StateFactsComponent {
  readonly view = input.required<ObjectView>();
  protected readonly status = computed(() => this.view().status);
  protected readonly isCheckedHere = computed(() => isCheckedHere(this.view()));
  protected readonly isLate = computed(() => Number(this.status().latency) >= 1);
}
