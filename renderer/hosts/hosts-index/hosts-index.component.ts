import { Component, inject, signal } from '@angular/core';
import { HostgroupsService } from '../../objects/hostgroups/hostgroups.service';
import { optionSource } from '../../shared/controls';
import { QueryHandlerCheckerComponent } from '../../monitoring/query-handler-checker.component';
import { ListPageComponent, listProviders } from '../../shared/lists';
import { provideDelete, provideDisable } from '../../shared/mass-actions';
import { hostKind } from '../../monitoring/states';
import {
  acknowledgeSelected,
  addToGroup,
  ColumnChoice,
  copySelected,
  deleteSelected,
  disableSelected,
  editDetails,
  hostFilter,
  hostRowActions,
  ListAddress,
  otherCommands,
  StatusActions,
  StatusBookmarksComponent,
  statusFilterFields,
  StatusList,
  StatusModalsComponent,
  StatusToolsComponent,
} from '../../monitoring/status-lists';
import { hostListTabs } from '../host-list-tabs';
import { HostStatusCellsComponent } from '../../monitoring/status-lists/host-status-cells.component';
import { hostStatusColumns } from '../../monitoring/status-lists/host-status-columns';
import { hostStatusRows, HostListParams } from '../hosts.rules';
import { HostsService } from '../hosts.service';
import { satelliteOptions } from '../../monitoring/status-lists/satellite-options';

/** The monitored hosts with their state: where operators start. */
@Component({
  selector: 'vtx-hosts-index',
  imports: [
    HostStatusCellsComponent,
    ListPageComponent,
    QueryHandlerCheckerComponent,
    StatusBookmarksComponent,
    StatusModalsComponent,
    StatusToolsComponent,
  ],
  providers: [listProviders, provideDelete(HostsService), provideDisable(HostsService)],
  templateUrl: './hosts-index.component.html',
})
export class HostsIndexComponent {
  private readonly hosts = inject(HostsService);
  private readonly hostgroups = inject(HostgroupsService);
  protected readonly address = new ListAddress();
  protected readonly status = new StatusList({
    schema: hostFilter,
    parameters: HostListParams.index,
    load: (parameters, filter) => this.hosts.getIndex(parameters, filter),
    ...hostStatusRows,
    beforeReset: this.address.leave,
  });
  protected readonly columns = new ColumnChoice('HostsIndexColumns', hostStatusColumns());
  protected readonly actions = new StatusActions(hostKind, this.status.list, this.status.author);
  protected readonly massActions = [acknowledgeSelected(this.actions), deleteSelected(this.actions)];
  protected readonly moreActions = [
    ...otherCommands(this.actions),
    addToGroup(this.actions),
    copySelected(this.actions),
    editDetails(this.actions),
    disableSelected(this.actions),
  ];
  protected readonly rowActions = hostRowActions(this.actions);
  protected readonly tabs = hostListTabs('/hosts/index');
  private readonly groupOptions = optionSource({
    load: ({ parameters }) => this.hostgroups.loadHostgroupsByString(parameters),
    selected: () => this.status.filter()['Hostgroups.id'] as number[],
    searchKey: 'filter[Containers.name]',
  });
  protected readonly filterFields = statusFilterFields(hostKind, {
    satellites: satelliteOptions(),
    types: signal(this.hosts.getHostTypes()),
    hostgroups: this.groupOptions,
  });

  constructor() {
    this.address.follow(this.status);
  }
}
