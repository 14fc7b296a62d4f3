import { Component, inject, signal } from '@angular/core';
import { LabelLinkComponent } from '../../shared/actions';
import { CopyToClipboardComponent } from '../../shared/clipboard';
import { QueryHandlerCheckerComponent } from '../../monitoring/query-handler-checker.component';
import { Column, ListPageComponent, listProviders, ListState, RowTemplateDirective } from '../../shared/lists';
import { provideDelete, provideDisable } from '../../shared/mass-actions';
import { hostKind, HoststatusSimpleIconComponent } from '../../monitoring/states';
import {
  addToGroup,
  disableSelected,
  isPassive,
  StatusActions,
  StatusModalsComponent,
} from '../../monitoring/status-lists';
import { marker } from '../../shared/translation/marker';
import { rowTexts } from '../../shared/translation/row-texts';
import { hostListTabs } from '../host-list-tabs';
import { hostNameColumns } from '../host-name-columns';
import { HostListParams, hostRows } from '../hosts.rules';
import { HostsService } from '../hosts.service';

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
  private readonly names = hostNameColumns();
  protected readonly columns: Column[] = [
    { heading: marker('Hoststatus'), overBoxes: true, width: 4.5 },
    { heading: marker('Passively transferred host'), short: 'P', width: 2 },
    this.names.name,
    this.names.address,
    this.names.instance,
  ];
  protected readonly moreActions = [disableSelected(this.actions), addToGroup(this.actions)];
  protected readonly texts = rowTexts({ passive: marker('Passively transferred host') });
  protected readonly isPassive = isPassive;
}
