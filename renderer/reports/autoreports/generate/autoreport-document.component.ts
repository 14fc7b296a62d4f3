import { Component, computed, inject, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { LabelLinkComponent } from '../../../shared/actions';
import { hostKind, serviceKind } from '../../../monitoring/states';
import { GradualRows } from '../../../shared/lists/gradual-rows';
import { AuthService } from '../../../shared/session/auth.service';
import { reportPicture, VerdictComponent } from '../../report';
import { threeDecimals } from '../autoreports.rules';
import type { MadeAutoreport } from './made-report.records';
import { reportDocument } from './report-document';
import { ReportStretchesComponent } from './report-stretches.component';

/** A report as a document: the verdict first, then who kept the goal, then when and why not. */
@Component({
  selector: 'vtx-autoreport-document',
  imports: [LabelLinkComponent, ReportStretchesComponent, TranslocoPipe, VerdictComponent],
  templateUrl: './autoreport-document.component.html',
  styleUrl: './autoreport-document.component.scss',
})
export class AutoreportDocumentComponent {
  readonly report = input.required<MadeAutoreport>();
  private readonly auth = inject(AuthService);
  protected readonly document = computed(() => reportDocument(this.report()));
  /** A report about hundreds of hosts would take seconds to show. */
  protected readonly lines = new GradualRows(
    () => this.document().lines,
    ({ kind, id }) => kind + id,
  );
  protected readonly overallGraph = computed(() => this.picture(this.report().autoreport_data.sla_graph_path));
  protected readonly threeDecimals = threeDecimals;
  protected readonly pages = {
    host: { ...hostKind, route: hostKind.routes.browser, permission: 'hosts.browser' },
    service: { ...serviceKind, route: serviceKind.routes.browser, permission: 'services.browser' },
  } as const;

  protected picture(address: string | null | undefined): string {
    return reportPicture(address, this.auth.serverURL);
  }
}
