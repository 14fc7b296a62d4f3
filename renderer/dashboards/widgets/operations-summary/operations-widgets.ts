import { Component, inject } from '@angular/core';
import { BaseWidgetComponent, WidgetState } from '../../base-widget';
import { OperationsSummaryComponent } from './operations-summary.component';
import {
  HostOperationsSummaryWidgetService,
  OperationsSummaryService,
  ServiceOperationsSummaryWidgetService,
} from './operations-summary.service';

const imports = [OperationsSummaryComponent];
const template = `<vtx-operations-summary [summary]="summary" [service]="service" [widget]="this" />`;

const summaryOf = (widget: BaseWidgetComponent, settings: OperationsSummaryService) =>
  new WidgetState(widget, {
    settings,
    tellsOfSave: true,
    // Not while the settings are open
    refresh: ({ refresh_key }) => (widget.card.flipped() ? 0 : (refresh_key || 0) * 1000),
  });

@Component({ selector: 'vtx-host-operations-summary-widget', imports, template })
export class HostOperationsSummaryWidgetComponent extends BaseWidgetComponent {
  protected readonly service = inject(HostOperationsSummaryWidgetService);
  protected readonly summary = summaryOf(this, this.service);
}

@Component({ selector: 'vtx-service-operations-summary-widget', imports, template })
export class ServiceOperationsSummaryWidgetComponent extends BaseWidgetComponent {
  protected readonly service = inject(ServiceOperationsSummaryWidgetService);
  protected readonly summary = summaryOf(this, this.service);
}
