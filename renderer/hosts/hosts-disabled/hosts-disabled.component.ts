import { Component, inject } from '@angular/core';
import { LabelLinkComponent } from '../../shared/actions';
import { CopyToClipboardComponent } from '../../shared/clipboard';
import { QueryHandlerCheckerComponent } from '../../shared/elements';
import { Action, Column, ListPageComponent, listProviders, ListState, RowTemplateDirective } from '../../shared/lists';
import { DeleteAllModalComponent, EnableModalComponent, provideDelete, provideEnable } from '../../shared/mass-actions';
import { HoststatusSimpleIconComponent } from '../../monitoring/states';
import { marker } from '../../shared/translation/marker';
import { hostFilterFields } from '../host-filter-fields';
import { hostListTabs } from '../host-list-tabs';
import { HostListParams, hostRows } from '../hosts.records';
import { HostsService } from '../hosts.service';
import { satelliteOptions } from '../../monitoring/status-lists/satellite-options';

@Component({
  selector: 'vtx-hosts-disabled',
  imports: [
    CopyToClipboardComponent,
    DeleteAllModalComponent,
    EnableModalComponent,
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
  protected readonly filterFields = hostFilterFields(satelliteOptions());
  protected readonly columns: Column[] = [
    {
      key: 'state',
      heading: marker('Hoststatus'),
      icon: 'fa-solid fa-desktop',
      sort: 'Hoststatus.current_state',
      width: 3,
    },
    { key: 'name', heading: marker('Host name'), sort: 'Hosts.name', width: 9, grow: 2 },
    { key: 'address', heading: marker('IP address'), sort: 'Hosts.address', width: 8, grow: 1 },
    { key: 'template', heading: marker('Hosttemplate name'), sort: 'Hosttemplates.name', width: 10, grow: 1 },
    { key: 'uuid', heading: marker('UUID'), sort: 'Hosts.uuid', width: 19 },
    { key: 'instance', heading: marker('Instance'), sort: 'Hosts.satellite_id', width: 8, grow: 1 },
  ];
  protected readonly massActions: Action[] = [
    {
      label: marker('Enable'),
      icon: 'fa-solid fa-plug-circle-check',
      permission: 'hosts.enable',
      run: () => this.list.toggleEnableModal(),
    },
    {
      label: marker('Delete selected'),
      icon: 'fa-solid fa-trash',
      permission: 'hosts.delete',
      danger: true,
      run: () => this.list.toggleDeleteAllModal(),
    },
  ];
}
