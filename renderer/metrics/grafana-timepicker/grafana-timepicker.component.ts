import { CdkMenu, CdkMenuItem, CdkMenuTrigger } from '@angular/cdk/menu';
import { Component, computed, input, linkedSignal, output } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import type { GrafanaTime } from '../grafana.records';
import { labelOf, rangeColumns, refreshChoices } from './grafana-choices';

/** Picks the time range and the refresh interval of a Grafana page. */
@Component({
  selector: 'vtx-grafana-timepicker',
  imports: [CdkMenu, CdkMenuItem, CdkMenuTrigger, TranslocoPipe],
  template: `
    <button
      type="button"
      class="btn btn-sm btn-default"
      [title]="'Range & Refresh' | transloco"
      [cdkMenuTriggerFor]="panel"
    >
      <i class="fa-regular fa-clock" aria-hidden="true"></i>
      {{ rangeLabel() | transloco }}
      @if (refreshLabel(); as label) {
        <span class="text-primary">{{ label | transloco }}</span>
      }
    </button>
    <ng-template #panel>
      <div cdkMenu class="vtx-menu columns">
        <div>
          <h6>{{ 'Auto refresh' | transloco }}</h6>
          @for (choice of refreshChoices; track choice.key) {
            <button
              type="button"
              cdkMenuItem
              class="vtx-menu-item"
              [class.current]="choice.key === time().autorefresh"
              (cdkMenuItemTriggered)="choose({ autorefresh: choice.key })"
            >
              {{ choice.label | transloco }}
            </button>
          }
        </div>
        @for (column of rangeColumns; track column.heading) {
          <div>
            <h6>{{ column.heading | transloco }}</h6>
            @for (choice of column.choices; track choice.key) {
              <button
                type="button"
                cdkMenuItem
                class="vtx-menu-item"
                [class.current]="choice.key === time().timerange"
                (cdkMenuItemTriggered)="choose({ timerange: choice.key })"
              >
                {{ choice.label | transloco }}
              </button>
            }
          </div>
        }
      </div>
    </ng-template>
  `,
  styles: `
    .columns {
      display: grid;
      grid-template-columns: repeat(auto-fit, minmax(9rem, 1fr));
      inline-size: min(640px, 90vw);
      max-inline-size: none;
    }

    h6 {
      border-block-end: 1px dashed var(--vtx-line-strong);
      margin: 0 var(--vtx-space-2) var(--vtx-space-1);
      padding-block: var(--vtx-space-1);
    }

    .current,
    .text-primary {
      color: var(--vtx-accent) !important;
      font-weight: 600;
    }
  `,
})
export class GrafanaTimepickerComponent {
  readonly selectedTimerangeInput = input('now-3h');
  readonly selectedAutoRefreshInput = input('1m');
  readonly change = output<GrafanaTime>();
  protected readonly refreshChoices = refreshChoices;
  protected readonly rangeColumns = rangeColumns;
  protected readonly time = linkedSignal<GrafanaTime>(() => ({
    timerange: this.selectedTimerangeInput(),
    autorefresh: this.selectedAutoRefreshInput(),
  }));
  protected readonly rangeLabel = computed(() =>
    labelOf(
      rangeColumns.flatMap(({ choices }) => choices),
      this.time().timerange,
    ),
  );
  protected readonly refreshLabel = computed(() => labelOf(refreshChoices, this.time().autorefresh));

  protected choose(part: Partial<GrafanaTime>): void {
    this.time.update((time) => ({ ...time, ...part }));
    this.change.emit(this.time());
  }
}
