import { Component, computed, inject, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { PermissionsService } from '../../../shared/permissions/permissions.service';
import { VerdictComponent } from '../../report';
import { statusLogs } from '../status-log/status-logs';
import type { ReportGroup, ReportRow } from './report-rows';

/** The lines of a host and its services in a report. They are drawn once: thousands stand on a page. */
@Component({
  selector: 'tbody[vtxReportedHost]',
  imports: [TranslocoPipe, VerdictComponent],
  templateUrl: './reported-host.component.html',
  styleUrl: './reported-host.component.scss',
  host: { '[style.--vtx-report-rows]': 'group().rows.length' },
})
export class ReportedHostComponent {
  readonly group = input.required<ReportGroup>();
  /** The part of a log's address that names the time. */
  readonly log = input.required<string>();
  /** Services that stand for themselves are only read. */
  readonly isLinked = input.required<boolean>();
  private readonly permissions = inject(PermissionsService);
  protected readonly mayOpen = computed(() => ({
    host: this.permissions.may('hosts.browser'),
    service: this.isLinked() && this.permissions.may('services.browser'),
  }));
  protected readonly icons = { host: 'fa-solid fa-desktop', service: 'fa-solid fa-gear' };

  /** The log of what happened in this period. */
  protected logOf({ kind, id }: ReportRow): string {
    const log = statusLogs[kind];
    return this.isLinked() && this.permissions.may(log.permission) ? `${log.route}/${id}?${this.log()}` : '';
  }
}
