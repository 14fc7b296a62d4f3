import { Component, computed, inject, input, output } from '@angular/core';
import { hostKind, ObjectKind, ObjectState, serviceKind } from '..';
import { Translator } from '../../../shared/translation/translator.service';
import { ChartComponent } from '../../../shared/charts/chart.component';
import { percentagesOf, statePieOptions } from './state-pie-options';

/** How many objects divide among the states, as rings over half a circle or, with `isFullCircle`, a whole one. */
@Component({
  selector: 'vtx-state-pie-chart',
  imports: [ChartComponent],
  template: `<vtx-chart [options]="options()" [description]="description()" (picked)="pick($event.dataIndex)" />`,
  host: { '[class.full]': 'isFullCircle()' },
  styleUrl: './state-pie-chart.component.scss',
})
export class StatePieChartComponent {
  readonly kind = input.required<ObjectKind>();
  readonly statusDataPercentage = input<readonly unknown[] | null>();
  readonly triggerUpdate = input(0);
  /** Takes the height of its element; the half circle has one of its own. */
  readonly isFullCircle = input(false);
  /** The user has clicked on a state's ring. */
  readonly picked = output<ObjectState>();
  private readonly translator = inject(Translator);
  private readonly shares = computed(() => {
    const { states } = this.kind();
    const percentages = percentagesOf(this.statusDataPercentage(), states.length);
    return states.map((state, index) => ({
      state,
      name: this.translator.translate(state.label),
      percentage: percentages[index]!,
    }));
  });
  protected readonly options = computed(() => {
    this.triggerUpdate();
    return statePieOptions(this.shares(), this.isFullCircle());
  });
  protected readonly description = computed(() =>
    this.shares()
      .map(({ name, percentage }) => `${name} ${percentage}%`)
      .join(', '),
  );

  /** The good state is drawn last. */
  protected pick(ring: number): void {
    const share = this.shares().at(-1 - ring);
    if (share) this.picked.emit(share.state);
  }
}

@Component({
  selector: 'vtx-host-pie-chart',
  imports: [StatePieChartComponent],
  template: `<vtx-state-pie-chart
    [kind]="kind"
    [statusDataPercentage]="statusDataPercentage()"
    [triggerUpdate]="triggerUpdate()"
  />`,
})
export class HostPieChartComponent {
  /** Up, down, unreachable. */
  readonly statusDataPercentage = input<readonly unknown[] | null>();
  /** Raise it to draw anew. */
  readonly triggerUpdate = input(0);
  protected readonly kind = hostKind;
}

@Component({
  selector: 'vtx-service-pie-chart',
  imports: [StatePieChartComponent],
  template: `<vtx-state-pie-chart
    [kind]="kind"
    [statusDataPercentage]="statusDataPercentage()"
    [triggerUpdate]="triggerUpdate()"
  />`,
})
export class ServicePieChartComponent {
  /** Ok, warning, critical, unknown. */
  readonly statusDataPercentage = input<readonly unknown[] | null>();
  /** Raise it to draw anew. */
  readonly triggerUpdate = input(0);
  protected readonly kind = serviceKind;
}
