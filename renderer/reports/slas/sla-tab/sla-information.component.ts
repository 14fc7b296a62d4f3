import { Component, computed, inject, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { PermissionsService } from '../../../shared/permissions/permissions.service';
import {
  FactComponent,
  hasPassed,
  SlaFactsComponent,
  VerdictComponent,
  verdictIcons,
  WeekRangesComponent,
} from '../../report';
import type { ShownSla } from '../slas.records';
import { LoggedKind, statusLogs } from '../status-log/status-logs';
import type { EvaluationDates, SlaObjectEvaluation } from './sla-information.records';

/** How a host or service fares in the current period of its agreement. What is special to the kind stands inside. */
@Component({
  selector: 'vtx-sla-information',
  imports: [FactComponent, SlaFactsComponent, TranslocoPipe, VerdictComponent, WeekRangesComponent],
  templateUrl: './sla-information.component.html',
  styleUrl: './sla-information.component.scss',
})
export class SlaInformationComponent {
  readonly kind = input.required<LoggedKind>();
  readonly objectId = input.required<number>();
  readonly sla = input.required<ShownSla>();
  /** Nothing while there is no evaluation yet. */
  readonly figures = input<SlaObjectEvaluation>();
  readonly dates = input<EvaluationDates>();
  private readonly permissions = inject(PermissionsService);
  protected readonly hasPassed = hasPassed;
  protected readonly verdictIcons = verdictIcons;
  protected readonly log = computed(() => {
    const { permission, route } = statusLogs[this.kind()];
    return this.permissions.may(permission) ? `${route}/${this.objectId()}` : '';
  });
}
