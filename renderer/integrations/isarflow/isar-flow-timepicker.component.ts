import { CdkMenu, CdkMenuItem, CdkMenuTrigger } from '@angular/cdk/menu';
import { Component, computed, input, linkedSignal, output } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { marker } from '../../shared/translation/marker';

/** In seconds. */
export const timeranges = [
  { duration: 21_600, name: marker('Last 6 hours') },
  { duration: 86_400, name: marker('Last 24 hours') },
  { duration: 604_800, name: marker('Last 7 days') },
  { duration: 2_592_000, name: marker('Last 30 days') },
  { duration: 7_776_000, name: marker('Last 90 days') },
] as const;

@Component({
  selector: 'vtx-isar-flow-timepicker',
  imports: [CdkMenu, CdkMenuItem, CdkMenuTrigger, TranslocoPipe],
  template: `
    <button type="button" class="btn btn-sm btn-default" [cdkMenuTriggerFor]="panel">
      <i class="fa-regular fa-clock" aria-hidden="true"></i> {{ name() | transloco }}
    </button>
    <ng-template #panel>
      <div cdkMenu class="vtx-menu">
        <div class="vtx-menu-heading">{{ 'Time ranges' | transloco }}</div>
        @for (range of timeranges; track range.duration) {
          <button
            type="button"
            cdkMenuItem
            class="vtx-menu-item"
            [class.active]="range.duration === duration()"
            (cdkMenuItemTriggered)="choose(range.duration)"
          >
            {{ range.name | transloco }}
          </button>
        }
      </div>
    </ng-template>
  `,
})
export class IsarFlowTimepickerComponent {
  readonly selectedDuration = input(21_600);
  readonly change = output<{ duration: number }>();
  protected readonly timeranges = timeranges;
  protected readonly duration = linkedSignal(() => this.selectedDuration());
  protected readonly name = computed(() => timeranges.find(({ duration }) => duration === this.duration())?.name ?? '');

  protected choose(duration: number): void {
    this.duration.set(duration);
    this.change.emit({ duration });
  }
}
