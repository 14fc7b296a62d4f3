import { Component, inject } from '@angular/core';
import { BaseWidgetComponent, WidgetState } from '../../../base-widget';
import { TacticalOverviewComponent } from './tactical-overview.component';
import {
  TacticalOverviewHostsWidgetService,
  TacticalOverviewService,
  TacticalOverviewServicesWidgetService,
} from './tactical.service';

const template = `<vtx-tactical-overview [overview]="overview" [service]="service" [widgetId]="widgetInput().id" />`;
const imports = [TacticalOverviewComponent];

const overviewOf = (widget: BaseWidgetComponent, settings: TacticalOverviewService) =>
  new WidgetState(widget, { settings, tellsOfSave: true });

@Component({ selector: 'vtx-tactical-overview-hosts-widget', imports, template })
export class TacticalOverviewHostsWidgetComponent extends BaseWidgetComponent {
  protected readonly service = inject(TacticalOverviewHostsWidgetService);
  protected readonly overview = overviewOf(this, this.service);
}

@Component({ selector: 'vtx-tactical-overview-services-widget', imports, template })
export class TacticalOverviewServicesWidgetComponent extends BaseWidgetComponent {
  protected readonly service = inject(TacticalOverviewServicesWidgetService);
  protected readonly overview = overviewOf(this, this.service);
}
