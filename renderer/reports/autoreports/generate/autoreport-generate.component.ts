import { Component, inject, input } from '@angular/core';
import { map } from 'rxjs';
import {
  ReportDownloadFormats,
  ReportHeadComponent,
  ReportPageComponent,
  ReportState,
  ReportTemplateDirective,
} from '../../report';
import { AutoreportsService } from '../autoreports.service';
import { AutoreportDocumentComponent } from './autoreport-document.component';
import type { AutoreportAnswer, AutoreportRequest } from './made-report.records';

/** How available the hosts and services of a report were between two days: on the screen, or as a file. */
@Component({
  selector: 'vtx-autoreport-generate',
  imports: [AutoreportDocumentComponent, ReportHeadComponent, ReportPageComponent, ReportTemplateDirective],
  template: `
    <vtx-report-page
      heading="Generate report"
      icon="fa-solid fa-file-invoice"
      section="Autoreport Module"
      fallback="/autoreport_module/autoreports/index"
      objectLabel="Auto report"
      [reportName]="report.made()?.answer?.report?.autoreport?.name"
      [report]="report"
    >
      <ng-template [vtxReport]="report" let-made>
        @let report = made.answer.report;
        <vtx-report-head [timeperiod]="report.autoreport.timeperiod" [logoUrl]="made.answer.logoUrl" />
        <vtx-autoreport-document [report]="report" />
      </ng-template>
    </vtx-report-page>
  `,
})
export class AutoreportGenerateComponent {
  readonly id = input.required<string>();
  private readonly autoreports = inject(AutoreportsService);
  protected readonly report = new ReportState<AutoreportRequest, AutoreportAnswer>({
    id: this.id,
    formats: Object.values(ReportDownloadFormats),
    objects: () => this.autoreports.getAutreportsGenerateIndex().pipe(map(({ autoreports }) => autoreports)),
    request: (choice) => ({ Autoreport: choice }),
    expects: ['report'],
    generate: (request) => this.autoreports.generateReport(request),
    file: ({ Autoreport }, format) => {
      const parameters = {
        'data[id]': Autoreport.id,
        'data[from_date]': Autoreport.from_date,
        'data[to_date]': Autoreport.to_date,
      };
      return format === ReportDownloadFormats.REPORT_FORMAT_PDF
        ? this.autoreports.generateReportPdf(parameters)
        : this.autoreports.generateReportZip(parameters);
    },
  });
}
