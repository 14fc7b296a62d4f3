import { Component, inject } from '@angular/core';
import { LabelLinkComponent } from '../../shared/actions';
import { CopyToClipboardComponent } from '../../shared/clipboard';
import { QueryHandlerCheckerComponent } from '../../monitoring/query-handler-checker.component';
import { Column, ListPageComponent, listProviders, ListState, RowTemplateDirective } from '../../shared/lists';
import { provideDelete, provideEnable } from '../../shared/mass-actions';
import { HoststatusSimpleIconComponent } from '../../monitoring/states';
import { marker } from '../../shared/translation/marker';
import { hostListTabs } from '../host-list-tabs';
import { hostNameColumns } from '../host-name-columns';
import { HostListParams, hostRows } from '../hosts.rules';
import { HostsService } from '../hosts.service';

@Component({
  selector: 'vtx-hosts-disabled',
  imports: [
    CopyToClipboardComponent,
    HoststatusSimpleIconComponent,
    LabelLinkComponent,
    ListPageComponent,
    QueryHandlerCheckerComponent,
    RowTemplateDirective,
  ],
  providers: [listProviders, provideDelete(HostsService), provideEnable(HostsService)],
  templateUrl: './hosts-disabled.component.html',
})
export class HostsDisabledComponent {
  private readonly hosts = inject(HostsService);
  protected readonly list = new ListState({
    parameters: HostListParams.disabled,
    load: (parameters) => this.hosts.getHostsDisabled(parameters),
    ...hostRows,
  });
  protected readonly tabs = hostListTabs('/hosts/disabled');
  private readonly names = hostNameColumns();
  protected readonly columns: Column[] = [
    { heading: marker('Hoststatus'), sort: 'Hoststatus.current_state', overBoxes: true, width: 5.25 },
    this.names.name,
    this.names.address,
    { heading: marker('Hosttemplate name'), sort: 'Hosttemplates.name', width: 10, grow: 1 },
    { heading: marker('UUID'), sort: 'Hosts.uuid', width: 19 },
    this.names.instance,
  ];
}
