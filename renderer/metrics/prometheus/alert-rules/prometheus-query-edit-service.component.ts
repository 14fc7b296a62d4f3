import { Component, computed, inject, input, signal } from '@angular/core';
import { map, of, switchMap, tap } from 'rxjs';
import { FormPageComponent, FormState } from '../../../shared/forms';
import { HistoryService } from '../../../shared/history';
import { marker } from '../../../shared/translation/marker';
import { Translator } from '../../../shared/translation/translator.service';
import { PrometheusQueryService } from '../prometheus-query.service';
import type { AlertRuleEditAnswer, ValidateService } from '../prometheus.records';
import { createDefaultValidateService, editedService, formOf, validationOf } from './alert-rule';
import { AlertRuleFieldsComponent } from './alert-rule-fields.component';
import { HostQueries } from './host-queries';

@Component({
  selector: 'vtx-prometheus-query-edit-service',
  imports: [AlertRuleFieldsComponent, FormPageComponent],
  template: `
    <vtx-form-page
      section="Alert rules"
      icon="fa-solid fa-bullhorn"
      heading="Edit Prometheus alert rule"
      submitLabel="Save alert rule"
      [subheading]="form.record().name"
      [fallback]="list()"
      [offersAnother]="false"
      [form]="form"
    >
      <vtx-alert-rule-fields [form]="form" [queries]="queries" />
    </vtx-form-page>
  `,
})
export class PrometheusQueryEditServiceComponent {
  readonly serviceId = input.required<string>();
  private readonly service = inject(PrometheusQueryService);
  private readonly history = inject(HistoryService);
  private readonly translator = inject(Translator);
  private readonly stored = signal<AlertRuleEditAnswer | undefined>(undefined);
  private readonly hostId = computed(() => this.stored()?.host.id ?? 0);
  protected readonly list = computed(
    () => `/prometheus_module/PrometheusAlertRules/index${this.hostId() ? `/${this.hostId()}` : ''}`,
  );
  protected readonly form: FormState<ValidateService> = new FormState<ValidateService>({
    id: this.serviceId,
    fresh: createDefaultValidateService,
    load: (id) =>
      this.service.getEditService(id).pipe(
        tap((answer) => this.stored.set(answer)),
        map(({ postData }) => formOf(postData.Service)),
      ),
    loaded: () => this.queries.start(this.stored()!.selectedMetrics),
    save: (record) => {
      const stored = this.stored()!.postData.Service;
      return this.service
        .validateService(validationOf(stored, record))
        .pipe(
          switchMap((result) =>
            result.success ? this.service.updateService(editedService(stored, record)) : of(result),
          ),
        );
    },
    title: marker('Prometheus Alert rule'),
    report: () => ({ message: this.translator.translate('saved successfully') }),
    link: () => ['prometheus_module/PrometheusQuery/editService', this.serviceId()],
    fallback: '/prometheus_module/PrometheusAlertRules/index',
    saved: () => this.history.navigateWithFallback(this.list()),
  });
  protected readonly queries = new HostQueries(
    () => this.hostId(),
    () => this.form.record().servicetemplate_id,
  );
}
