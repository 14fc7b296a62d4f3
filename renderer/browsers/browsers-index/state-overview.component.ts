import { Component, computed, inject, input } from '@angular/core';
import { Params, RouterLink } from '@angular/router';
import { TranslocoPipe } from '@jsverse/transloco';
import { StatePieChartComponent } from '../../monitoring/states/state-pie-chart/state-pie-chart.component';
import { PermissionsService } from '../../shared/permissions/permissions.service';
import type { ObjectKind } from '../../monitoring/states';

/** How the hosts or services of a container divide among the states; each count leads to its objects. */
@Component({
  selector: 'vtx-state-overview',
  imports: [RouterLink, StatePieChartComponent, TranslocoPipe],
  template: `
    <h2>{{ kind().texts.many | transloco }}</h2>
    <vtx-state-pie-chart [kind]="kind()" [statusDataPercentage]="shares()" />
    <ul>
      @for (state of kind().states; track state.value) {
        <li [class.none]="!counts()?.[state.value]">
          <span [class]="'dot bg-' + state.name" aria-hidden="true"></span>
          @if (mayList()) {
            <a class="vtx-quiet-link" [routerLink]="kind().routes.index" [queryParams]="listOf(state.value)"
              >{{ state.label | transloco }} <strong class="vtx-figures">{{ numberOf(state.value) }}</strong></a
            >
          } @else {
            <span
              >{{ state.label | transloco }} <strong class="vtx-figures">{{ numberOf(state.value) }}</strong></span
            >
          }
        </li>
      }
    </ul>
  `,
  styleUrl: './state-overview.component.scss',
})
export class StateOverviewComponent {
  readonly kind = input.required<ObjectKind>();
  readonly containerId = input.required<number>();
  readonly counts = input<Readonly<Record<number, number>>>();
  readonly shares = input<readonly number[]>();
  private readonly permissions = inject(PermissionsService);
  protected readonly mayList = computed(() => this.permissions.may([this.kind().controller, 'index']));

  /** Without an answer nobody knows: that is no zero. */
  protected numberOf(state: number): number | '–' {
    const counts = this.counts();
    return counts ? (counts[state] ?? 0) : '–';
  }

  protected listOf(state: number): Params {
    return { [`${this.kind().name}state`]: state, BrowserContainerId: this.containerId() };
  }
}
