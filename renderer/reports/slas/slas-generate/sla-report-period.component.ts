import { Component, computed, inject, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { PermissionsService } from '../../../shared/permissions/permissions.service';
import { VerdictComponent } from '../../report/verdict.component';
import { statusLogs } from '../status-log/status-logs';
import type { Evaluation, ReportedHost, ReportedPeriod } from '../slas.records';
import { ReportRow, reportRows } from './report-rows';

/** One evaluated period of a report: who kept the agreement, who didn't, and the way to when and why. */
@Component({
  selector: 'vtx-sla-report-period',
  imports: [TranslocoPipe, VerdictComponent],
  templateUrl: './sla-report-period.component.html',
  styleUrl: './sla-report-period.component.scss',
})
export class SlaReportPeriodComponent {
  readonly period = input.required<ReportedPeriod>();
  readonly hosts = input.required<readonly ReportedHost[]>();
  readonly evaluation = input.required<Evaluation>();
  private readonly permissions = inject(PermissionsService);
  protected readonly rows = computed(() => reportRows(this.hosts(), this.evaluation()));
  protected readonly evaluated = computed(() => this.rows().filter(({ figures }) => figures).length);
  protected readonly failed = computed(() => this.rows().filter(({ figures }) => figures?.passed === false).length);
  protected readonly mayOpen = computed(() => ({
    host: this.permissions.may('hosts.browser'),
    // Services that stand for themselves are only read
    service: this.evaluation() !== 3 && this.permissions.may('services.browser'),
  }));
  protected readonly icons = { host: 'fa-solid fa-desktop', service: 'fa-solid fa-gear' };

  /** The log of what happened in this period. */
  protected logOf({ kind, id }: ReportRow): string {
    const log = statusLogs[kind];
    if (this.evaluation() === 3 || !this.permissions.may(log.permission)) return '';
    const { start, end } = this.period();
    return `${log.route}/${id}?from=${start}&to=${end}`;
  }
}
