import { booleanAttribute, Component, computed, inject, input } from '@angular/core';
import { Router } from '@angular/router';
import { TranslocoPipe } from '@jsverse/transloco';
import type { StatusCount } from '../../../../browsers/browsers.service';
import type { ObjectKind, ObjectState } from '../../../../monitoring/states';
import { StatePieChartComponent } from '../../../../monitoring/states/state-pie-chart/state-pie-chart.component';
import { listLink } from '../../../../monitoring/status-lists/list-link';
import { hostFilter, serviceFilter } from '../../../../monitoring/status-lists/schemas';
import { PermissionsService } from '../../../../shared/permissions/permissions.service';
import { LocalNumberPipe } from '../../../../shared/pipes/local-number.pipe';
import { widgetFaces, WidgetState } from '../../../base-widget';

/** How all hosts or all services divide among the states. Rings and legend lead to the lists. */
@Component({
  selector: 'vtx-state-shares',
  imports: [LocalNumberPipe, StatePieChartComponent, TranslocoPipe, widgetFaces],
  template: `
    <vtx-widget-faces>
      <ng-template [vtxFront]="counts()" let-answer>
        <figure [class.full]="isFullCircle()">
          <div class="chart">
            <vtx-state-pie-chart
              [class.clickable]="mayOpen()"
              [kind]="kind()"
              [isFullCircle]="isFullCircle()"
              [statusDataPercentage]="isHost() ? answer.hoststatusCountPercentage : answer.servicestatusCountPercentage"
              (picked)="open($event)"
            />
          </div>
          <figcaption>
            @for (state of kind().states; track state.value) {
              <a class="vtx-quiet-link" [attr.href]="mayOpen() ? linkOf(state) : null">
                <i [class]="'fa-solid fa-circle vtx-swatch ' + state.name" aria-hidden="true"></i>
                <b>{{
                  (isHost() ? answer.hoststatusCount : answer.servicestatusCount)[state.value] ?? 0 | localNumber
                }}</b>
                {{ state.label | transloco }}
              </a>
            }
          </figcaption>
        </figure>
      </ng-template>
    </vtx-widget-faces>
  `,
  styleUrl: './state-shares.component.scss',
})
export class StateSharesComponent {
  readonly counts = input.required<WidgetState<StatusCount>>();
  readonly kind = input.required<ObjectKind>();
  readonly isFullCircle = input(false, { transform: booleanAttribute });
  private readonly permissions = inject(PermissionsService);
  private readonly router = inject(Router);
  protected readonly isHost = computed(() => this.kind().name === 'host');
  protected readonly mayOpen = computed(() => this.permissions.may([this.kind().controller, 'index']));

  protected linkOf(state: ObjectState): string {
    return listLink(this.isHost() ? hostFilter : serviceFilter, {
      [`${this.kind().statusRecord}.current_state`]: [state.name],
    });
  }

  protected open(state: ObjectState): void {
    if (this.mayOpen()) void this.router.navigateByUrl(this.linkOf(state));
  }
}
