import { Component, inject, input, signal } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { map } from 'rxjs';
import { FieldComponent } from '../../../shared/forms';
import { marker } from '../../../shared/translation/marker';
import {
  ReportDownloadFormats,
  ReportHeadComponent,
  ReportPageComponent,
  ReportState,
  ReportTemplateDirective,
  SlaFactsComponent,
} from '../../report';
import type { Evaluation, SlaReportAnswer, SlaReportRequest } from '../slas.records';
import { SlasService } from '../slas.service';
import { SlaReportDocumentComponent } from './sla-report-document.component';

/** How an agreement was kept between two days: as a document on the screen, or as a file. */
@Component({
  selector: 'vtx-slas-generate',
  imports: [
    FieldComponent,
    ReportHeadComponent,
    ReportPageComponent,
    ReportTemplateDirective,
    SlaFactsComponent,
    SlaReportDocumentComponent,
    TranslocoPipe,
  ],
  template: `
    <vtx-report-page
      heading="Generate Report"
      icon="fa-solid fa-file-contract"
      section="Service Level Agreements"
      fallback="/sla_module/slas/index"
      objectLabel="SLA"
      [reportName]="report.made()?.answer?.sla?.name"
      [report]="report"
    >
      <vtx-field
        required
        errorField="evaluation"
        [label]="'Evaluation' | transloco"
        [help]="'Choose if only host, host and services or only services should be evaluated.' | transloco"
      >
        @for (choice of evaluations; track choice.value) {
          <label class="form-check form-check-inline">
            <input
              type="radio"
              class="form-check-input"
              name="evaluation"
              [checked]="evaluation() === choice.value"
              (change)="evaluation.set(choice.value)"
            />
            <i [class]="choice.icon" aria-hidden="true"></i> {{ choice.label | transloco }}
          </label>
        }
      </vtx-field>
      <ng-template [vtxReport]="report" let-made>
        @let report = made.answer.report;
        <vtx-report-head [timeperiod]="report.timeperiod" [logoUrl]="made.answer.logoUrl">
          <vtx-sla-facts [withTimeperiod]="false" [sla]="made.answer.sla" />
        </vtx-report-head>
        <vtx-sla-report-document [made]="made" />
      </ng-template>
    </vtx-report-page>
  `,
})
export class SlasGenerateComponent {
  readonly id = input.required<string>();
  private readonly slas = inject(SlasService);
  protected readonly evaluation = signal<Evaluation>(2);
  protected readonly evaluations: readonly { value: Evaluation; label: string; icon: string }[] = [
    { value: 1, label: marker('Hosts'), icon: 'fa-solid fa-desktop' },
    { value: 2, label: marker('Hosts and Services'), icon: 'fa-solid fa-gears' },
    { value: 3, label: marker('Services'), icon: 'fa-solid fa-gear' },
  ];
  protected readonly report = new ReportState<SlaReportRequest, SlaReportAnswer>({
    id: this.id,
    formats: Object.values(ReportDownloadFormats),
    objects: () => this.slas.loadGenerateReport().pipe(map(({ slas }) => slas)),
    request: (choice) => ({ Sla: { ...choice, evaluation: this.evaluation() } }),
    further: this.evaluation,
    expects: ['report', 'sla'],
    generate: (request) => this.slas.generateReportPost(request),
    file: ({ Sla }, format) => {
      const parameters = {
        'Sla[id]': Sla.id,
        'Sla[evaluation]': Sla.evaluation,
        'Sla[from_date]': Sla.from_date,
        'Sla[to_date]': Sla.to_date,
      };
      return format === ReportDownloadFormats.REPORT_FORMAT_PDF
        ? this.slas.generateReportPdf(parameters)
        : this.slas.generateReportZip(parameters);
    },
  });
}
