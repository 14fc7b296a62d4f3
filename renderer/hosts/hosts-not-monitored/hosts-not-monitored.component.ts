import { Component, inject, signal } from '@angular/core';
import { LabelLinkComponent } from '../../shared/actions';
import { CopyToClipboardComponent } from '../../shared/clipboard';
import { QueryHandlerCheckerComponent } from '../../shared/elements';
import { Column, ListPageComponent, listProviders, ListState, RowTemplateDirective } from '../../shared/lists';
import { provideDelete, provideDisable } from '../../shared/mass-actions';
import { hostKind, HoststatusSimpleIconComponent } from '../../monitoring/states';
import {
  addToGroup,
  deleteSelected,
  disableSelected,
  isPassive,
  StatusActions,
  StatusModalsComponent,
} from '../../monitoring/status-lists';
import { marker } from '../../shared/translation/marker';
import { rowTexts } from '../../shared/translation/row-texts';
import { hostFilterFields } from '../host-filter-fields';
import { hostListTabs } from '../host-list-tabs';
import { HostListParams, hostRows } from '../hosts.records';
import { HostsService } from '../hosts.service';
import { satelliteOptions } from '../../monitoring/status-lists/satellite-options';

/** Hosts that are configured, but that the monitoring core doesn't know yet. */
@Component({
  selector: 'vtx-hosts-not-monitored',
  imports: [
    CopyToClipboardComponent,
    HoststatusSimpleIconComponent,
    LabelLinkComponent,
    ListPageComponent,
    QueryHandlerCheckerComponent,
    RowTemplateDirective,
    StatusModalsComponent,
  ],
  providers: [listProviders, provideDelete(HostsService), provideDisable(HostsService)],
  templateUrl: './hosts-not-monitored.component.html',
})
export class HostsNotMonitoredComponent {
  private readonly hosts = inject(HostsService);
  protected readonly list = new ListState({
    parameters: HostListParams.notMonitored,
    load: (parameters) => this.hosts.getNotMonitored(parameters),
    ...hostRows,
  });
  protected readonly actions = new StatusActions(hostKind, this.list, signal(''));
  protected readonly tabs = hostListTabs('/hosts/notMonitored');
  protected readonly filterFields = hostFilterFields(satelliteOptions());
  protected readonly columns: Column[] = [
    { key: 'state', heading: marker('Hoststatus'), icon: 'fa-solid fa-desktop', width: 2.5 },
    { key: 'passive', heading: marker('Passively transferred host'), short: 'P', width: 2 },
    { key: 'name', heading: marker('Host name'), sort: 'Hosts.name', width: 12, grow: 2 },
    { key: 'address', heading: marker('IP address'), sort: 'Hosts.address', width: 9, grow: 1 },
    { key: 'instance', heading: marker('Instance'), sort: 'Hosts.satellite_id', width: 9, grow: 1 },
  ];
  protected readonly massActions = [deleteSelected(this.actions)];
  protected readonly moreActions = [disableSelected(this.actions), addToGroup(this.actions)];
  protected readonly texts = rowTexts({ passive: marker('Passively transferred host') });
  protected readonly isPassive = isPassive;
}
