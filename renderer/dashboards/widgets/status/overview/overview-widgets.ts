import { Component, inject } from '@angular/core';
import { BaseWidgetComponent, WidgetState } from '../../../base-widget';
import {
  HostStatusOverviewExtendedWidgetService,
  HostStatusOverviewWidgetService,
  OverviewService,
  ServiceStatusOverviewExtendedWidgetService,
  ServiceStatusOverviewWidgetService,
} from './overview.service';
import { StatusOverviewComponent } from './status-overview.component';

const template = `<vtx-status-overview [overview]="overview" [service]="service" [widgetId]="widgetInput().id" />`;
const imports = [StatusOverviewComponent];

const overviewOf = (widget: BaseWidgetComponent, settings: OverviewService) =>
  new WidgetState(widget, { settings, tellsOfSave: true });

@Component({ selector: 'vtx-host-status-overview-widget', imports, template })
export class HostStatusOverviewWidgetComponent extends BaseWidgetComponent {
  protected readonly service = inject(HostStatusOverviewWidgetService);
  protected readonly overview = overviewOf(this, this.service);
}

@Component({ selector: 'vtx-service-status-overview-widget', imports, template })
export class ServiceStatusOverviewWidgetComponent extends BaseWidgetComponent {
  protected readonly service = inject(ServiceStatusOverviewWidgetService);
  protected readonly overview = overviewOf(this, this.service);
}

@Component({ selector: 'vtx-host-status-overview-extended-widget', imports, template })
export class HostStatusOverviewExtendedWidgetComponent extends BaseWidgetComponent {
  protected readonly service = inject(HostStatusOverviewExtendedWidgetService);
  protected readonly overview = overviewOf(this, this.service);
}

@Component({ selector: 'vtx-service-status-overview-extended-widget', imports, template })
export class ServiceStatusOverviewExtendedWidgetComponent extends BaseWidgetComponent {
  protected readonly service = inject(ServiceStatusOverviewExtendedWidgetService);
  protected readonly overview = overviewOf(this, this.service);
}
