import { Component, inject, input } from '@angular/core';
import type { HostRow } from '../../hosts/hosts.records';
import type { ServiceListAnswer, ServiceRow } from '../../services/services.records';
import { serviceKind } from '../../monitoring/states';
import { ServiceStatusCellsComponent } from '../../monitoring/status-lists/service-status-cells.component';
import { serviceStatusColumns } from '../../monitoring/status-lists/service-status-columns';
import { FilterField, ListCardComponent, listProviders, ListState } from '../../shared/lists';
import { marker } from '../../shared/translation/marker';
import { HostgroupsService } from '../hostgroups/hostgroups.service';
import { HostServicesParams, inStateOrder } from './extended-group.rules';

const stateKey = 'filter[Servicestatus.current_state][]';
const shown = [
  'state',
  'charts',
  'acknowledged',
  'downtime',
  'passive',
  'name',
  'changed',
  'checked',
  'next',
  'output',
];

/** The services of a host that is opened in its group. */
@Component({
  selector: 'vtx-host-services',
  imports: [ListCardComponent, ServiceStatusCellsComponent],
  providers: [listProviders],
  template: `
    <vtx-service-status-cells #cells [list]="list" />
    <vtx-list-card
      [list]="list"
      [columns]="columns"
      [filterFields]="filterFields"
      [rowTemplate]="cells.cells().template"
    />
  `,
})
export class HostServicesComponent {
  readonly host = input.required<HostRow>();
  private readonly hostgroups = inject(HostgroupsService);
  protected readonly list = new ListState<ServiceRow, ServiceListAnswer>({
    small: true,
    parameters: () => HostServicesParams(0),
    load: ({ sort: _sort, direction: _direction, ...parameters }) =>
      this.hostgroups.loadServicesByHostId(this.host().Host.id, {
        ...parameters,
        'filter[Hosts.id]': this.host().Host.id,
        [stateKey]: inStateOrder(serviceKind.states, parameters[stateKey]),
      }),
    rows: ({ all_services }) => all_services,
    rowId: ({ Service }) => Service.id,
  });
  protected readonly columns = serviceStatusColumns().map(({ sort: _sort, ...column }) => ({
    ...column,
    hidden: !shown.includes(column.key),
  }));
  protected readonly filterFields: FilterField[] = [
    {
      kind: 'text',
      label: marker('Service'),
      placeholder: marker('Filter by service name'),
      key: 'filter[servicename]',
    },
    {
      kind: 'flags',
      label: marker('States'),
      flags: serviceKind.states.map(({ name, label }) => ({
        key: stateKey,
        member: name,
        label,
        dot: `bg-${name}`,
        count: () => this.host().ServicestatusSummary?.state[name as 'ok'],
      })),
    },
  ];

  constructor() {
    this.list.hideFilter.set(false);
  }
}
