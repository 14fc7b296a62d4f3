import { Component, computed, inject, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { StatePieChartComponent } from '../../monitoring/states/state-pie-chart/state-pie-chart.component';
import { PermissionsService } from '../../shared/permissions/permissions.service';
import type { ObjectKind } from '../../monitoring/states';
import type { StatusCount } from '../browsers.service';
import { figuresOf } from '../container-states.rules';

/** How the hosts or services of a container divide among the states; each count leads to its objects. */
@Component({
  selector: 'vtx-state-overview',
  imports: [StatePieChartComponent, TranslocoPipe],
  template: `
    <h2>{{ kind().texts.many | transloco }}</h2>
    <vtx-state-pie-chart [kind]="kind()" [statusDataPercentage]="shares()" />
    <ul>
      @for (figure of figures(); track figure.state.value) {
        <li [class.none]="!figure.count">
          <span [class]="'dot bg-' + figure.state.name" aria-hidden="true"></span>
          @if (mayList()) {
            <a class="vtx-quiet-link" [href]="figure.address"
              >{{ figure.state.label | transloco }} <strong class="vtx-figures">{{ figure.count ?? '–' }}</strong></a
            >
          } @else {
            <span
              >{{ figure.state.label | transloco }} <strong class="vtx-figures">{{ figure.count ?? '–' }}</strong></span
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
  readonly counts = input<StatusCount>();
  private readonly permissions = inject(PermissionsService);
  protected readonly mayList = computed(() => this.permissions.may([this.kind().controller, 'index']));
  protected readonly shares = computed(() => this.counts()?.[`${this.kind().name}statusCountPercentage`]);
  protected readonly figures = computed(() => figuresOf(this.kind(), this.containerId(), this.counts()));
}
