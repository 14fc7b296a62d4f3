import { Component, computed, inject } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { satelliteOptions } from '../../monitoring/status-lists/satellite-options';
import { HostgroupsService } from '../../objects/hostgroups/hostgroups.service';
import { ServicegroupsService } from '../../objects/servicegroups/servicegroups.service';
import { optionSource } from '../../shared/controls';
import { QueryHandlerCheckerComponent } from '../../monitoring/query-handler-checker.component';
import { BackButtonDirective } from '../../shared/history';
import { GroupRowTemplateDirective, ListPageComponent, listProviders } from '../../shared/lists';
import { provideDelete, provideDisable } from '../../shared/mass-actions';
import { PermissionsService } from '../../shared/permissions/permissions.service';
import { serviceKind } from '../../monitoring/states';
import {
  acknowledgeSelected,
  addToGroup,
  ColumnChoice,
  deleteSelected,
  disableSelected,
  HostHeadingComponent,
  ListAddress,
  otherCommands,
  serviceFilter,
  serviceRowActions,
  StatusActions,
  statusFilterFields,
  StatusBookmarksComponent,
  StatusList,
  StatusModalsComponent,
  StatusToolsComponent,
} from '../../monitoring/status-lists';
import { serviceListTabs } from '../service-list-tabs';
import { ServiceStatusCellsComponent } from '../../monitoring/status-lists/service-status-cells.component';
import { serviceStatusColumns } from '../../monitoring/status-lists/service-status-columns';
import { serviceIndexListParams, serviceStatusRows } from '../services.rules';
import { ServicesService } from '../services.service';

/** The monitored services with their state, below the host that they run on. */
@Component({
  selector: 'vtx-services-index',
  imports: [
    BackButtonDirective,
    GroupRowTemplateDirective,
    HostHeadingComponent,
    ListPageComponent,
    QueryHandlerCheckerComponent,
    ServiceStatusCellsComponent,
    StatusBookmarksComponent,
    StatusModalsComponent,
    StatusToolsComponent,
    TranslocoPipe,
  ],
  providers: [listProviders, provideDelete(ServicesService), provideDisable(ServicesService)],
  templateUrl: './services-index.component.html',
})
export class ServicesIndexComponent {
  private readonly services = inject(ServicesService);
  private readonly hostgroups = inject(HostgroupsService);
  private readonly servicegroups = inject(ServicegroupsService);
  private readonly modules = inject(PermissionsService).installedModules;
  protected readonly address = new ListAddress();
  protected readonly status = new StatusList({
    schema: serviceFilter,
    parameters: serviceIndexListParams,
    load: (parameters, filter) => this.services.getServicesIndexViaPost(parameters, filter),
    ...serviceStatusRows,
    beforeReset: this.address.leave,
  });
  protected readonly columns = new ColumnChoice('ServicesIndexColumns', serviceStatusColumns());
  protected readonly actions = new StatusActions(serviceKind, this.status.list, this.status.author);
  protected readonly massActions = [deleteSelected(this.actions)];
  protected readonly moreActions = [
    acknowledgeSelected(this.actions),
    ...otherCommands(this.actions),
    addToGroup(this.actions),
    disableSelected(this.actions),
  ];
  protected readonly rowActions = serviceRowActions(this.actions);
  protected readonly tabs = serviceListTabs('/services/index');
  private readonly hostgroupOptions = optionSource({
    load: ({ parameters }) => this.hostgroups.loadHostgroupsByString(parameters),
    selected: () => this.status.filter()['Hostgroups.id'] as number[],
    searchKey: 'filter[Containers.name]',
  });
  private readonly servicegroupOptions = optionSource({
    load: ({ parameters }) => this.servicegroups.loadServicegroupsByString(parameters),
    selected: () => this.status.filter()['Servicegroups.id'] as number[],
    searchKey: 'filter[Containers.name]',
  });
  protected readonly filterFields = statusFilterFields(serviceKind, {
    satellites: satelliteOptions(),
    // Some kinds belong to modules, and those are known a moment later
    types: computed(() => (this.modules() ? this.services.getServiceTypes() : [])),
    hostgroups: this.hostgroupOptions,
    servicegroups: this.servicegroupOptions,
  });

  constructor() {
    this.address.follow(this.status);
  }
}
