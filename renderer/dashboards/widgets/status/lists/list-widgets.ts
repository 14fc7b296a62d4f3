import { Component, inject } from '@angular/core';
import { of } from 'rxjs';
import { BaseWidgetComponent, WidgetState } from '../../../base-widget';
import type { ListWidgetService } from './list-widget.service';
import { PagingListComponent } from './paging-list.component';
import { HostsStatusListWidgetService, ServicesStatusListWidgetService } from './status-list.services';

const imports = [PagingListComponent];
const template = `<vtx-paging-list [settings]="settings" [service]="service" [widget]="this" />`;
const extended = `<vtx-paging-list hasDetails [settings]="settings" [service]="service" [widget]="this" />`;

/** The list asks for its rows itself, whenever the settings have come or something has changed. */
const settingsOf = (widget: BaseWidgetComponent, settings: ListWidgetService) =>
  new WidgetState(widget, { settings, load: (config) => of({ ...config }) });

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
