import { Component, inject } from '@angular/core';
import { of } from 'rxjs';
import { BaseWidgetComponent, never, WidgetState } from '../../../base-widget';
import type { ListWidgetService } from './list-widget.service';
import { PagingListComponent } from './paging-list.component';
import {
  DelayedPassiveHostsWidgetService,
  DelayedPassiveServicesWidgetService,
  HostsStatusListWidgetService,
  ServicesStatusListWidgetService,
} from './status-list.services';
import { HostsDowntimeWidgetService, ServicesDowntimeWidgetService } from './downtime-list.services';
import { HostsTopAlertsService, ServicesTopAlertsService } from './top-alerts.services';

const imports = [PagingListComponent];
const template = `<vtx-paging-list [settings]="settings" [service]="service" [widget]="this" />`;
const extended = `<vtx-paging-list hasDetails [settings]="settings" [service]="service" [widget]="this" />`;

/** The list asks for its rows itself: on its own timer, and whenever the settings have come or something has changed. */
const settingsOf = (widget: BaseWidgetComponent, settings: ListWidgetService) =>
  new WidgetState(widget, { settings, load: (config) => of({ ...config }), refresh: never, asksInside: true });

@Component({ selector: 'vtx-hosts-status-list-widget', imports, template })
export class HostsStatusListWidgetComponent extends BaseWidgetComponent {
  protected readonly service = inject(HostsStatusListWidgetService);
  protected readonly settings = settingsOf(this, this.service);
}

@Component({ selector: 'vtx-services-status-list-widget', imports, template })
export class ServicesStatusListWidgetComponent extends BaseWidgetComponent {
  protected readonly service = inject(ServicesStatusListWidgetService);
  protected readonly settings = settingsOf(this, this.service);
}

@Component({ selector: 'vtx-hosts-status-list-extended-widget', imports, template: extended })
export class HostsStatusListExtendedWidgetComponent extends BaseWidgetComponent {
  protected readonly service = inject(HostsStatusListWidgetService);
  protected readonly settings = settingsOf(this, this.service);
}

@Component({ selector: 'vtx-services-status-list-extended-widget', imports, template: extended })
export class ServicesStatusListExtendedWidgetComponent extends BaseWidgetComponent {
  protected readonly service = inject(ServicesStatusListWidgetService);
  protected readonly settings = settingsOf(this, this.service);
}

@Component({ selector: 'vtx-delayed-passive-hosts-widget', imports, template })
export class DelayedPassiveHostsWidgetComponent extends BaseWidgetComponent {
  protected readonly service = inject(DelayedPassiveHostsWidgetService);
  protected readonly settings = settingsOf(this, this.service);
}

@Component({ selector: 'vtx-delayed-passive-services-widget', imports, template })
export class DelayedPassiveServicesWidgetComponent extends BaseWidgetComponent {
  protected readonly service = inject(DelayedPassiveServicesWidgetService);
  protected readonly settings = settingsOf(this, this.service);
}

@Component({ selector: 'vtx-hosts-top-alerts-widget', imports, template })
export class HostsTopAlertsWidgetComponent extends BaseWidgetComponent {
  protected readonly service = inject(HostsTopAlertsService);
  protected readonly settings = settingsOf(this, this.service);
}

@Component({ selector: 'vtx-services-top-alerts-widget', imports, template })
export class ServicesTopAlertsWidgetComponent extends BaseWidgetComponent {
  protected readonly service = inject(ServicesTopAlertsService);
  protected readonly settings = settingsOf(this, this.service);
}

@Component({ selector: 'vtx-hosts-downtime-widget', imports, template })
export class HostsDowntimeWidgetComponent extends BaseWidgetComponent {
  protected readonly service = inject(HostsDowntimeWidgetService);
  protected readonly settings = settingsOf(this, this.service);
}

@Component({ selector: 'vtx-services-downtime-widget', imports, template })
export class ServicesDowntimeWidgetComponent extends BaseWidgetComponent {
  protected readonly service = inject(ServicesDowntimeWidgetService);
  protected readonly settings = settingsOf(this, this.service);
}
