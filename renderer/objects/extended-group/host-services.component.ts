import { Component, inject, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import type { HostRow } from '../../hosts/hosts.records';
import type { ServiceListAnswer, ServiceRow } from '../../services/services.records';
import { AcknowledgementIconComponent, DowntimeIconComponent } from '../../monitoring/hover-details';
import { PopoverGraphComponent } from '../../monitoring/popover-graph/popover-graph.component';
import { isAcknowledged, isInDowntime, serviceKind, ServicestatusIconComponent } from '../../monitoring/states';
import { isPassive } from '../../monitoring/status-lists';
import { LabelLinkComponent } from '../../shared/actions';
import {
  Column,
  FilterField,
  ListCardComponent,
  listProviders,
  ListState,
  RowTemplateDirective,
} from '../../shared/lists';
import { TrustAsHtmlPipe } from '../../shared/markup';
import { inBackground } from '../../shared/requests';
import type { TimezoneRecord } from '../../shared/time';
import { marker } from '../../shared/translation/marker';
import { HostgroupsService } from '../hostgroups/hostgroups.service';
import { HostServicesParams, inStateOrder } from './extended-group.rules';

const stateKey = 'filter[Servicestatus.current_state][]';

/** The services of a host that is opened in its group. */
@Component({
  selector: 'vtx-host-services',
  imports: [
    AcknowledgementIconComponent,
    DowntimeIconComponent,
    LabelLinkComponent,
    ListCardComponent,
    PopoverGraphComponent,
    RowTemplateDirective,
    ServicestatusIconComponent,
    TranslocoPipe,
    TrustAsHtmlPipe,
  ],
  providers: [listProviders],
  templateUrl: './host-services.component.html',
})
export class HostServicesComponent {
  readonly host = input.required<HostRow>();
  readonly timezone = input<TimezoneRecord>();
  private readonly hostgroups = inject(HostgroupsService);
  protected readonly list = new ListState<ServiceRow, ServiceListAnswer>({
    small: true,
    parameters: () => HostServicesParams(0),
    // Its loader stands in its place, and its refusal, too: the other hosts stay in sight
    load: ({ sort: _sort, direction: _direction, ...parameters }) =>
      inBackground(
        this.hostgroups.loadServicesByHostId(this.host().Host.id, {
          ...parameters,
          'filter[Hosts.id]': this.host().Host.id,
          [stateKey]: inStateOrder(serviceKind.states, parameters[stateKey]),
        }),
      ),
    rows: ({ all_services }) => all_services,
    rowId: ({ Service }) => Service.id,
  });
  protected readonly isAcknowledged = isAcknowledged;
  protected readonly isInDowntime = isInDowntime;
  protected readonly isPassive = isPassive;
  protected readonly columns: Column[] = [
    { heading: marker('Status'), width: 4, marks: true },
    { heading: marker('Grapher'), icon: 'fa-solid fa-chart-area', width: 2.25 },
    { heading: marker('is acknowledged'), icon: 'fa-solid fa-user', width: 2 },
    { heading: marker('is in downtime'), icon: 'fa-solid fa-power-off', width: 2 },
    { heading: marker('Passively transferred service'), short: 'P', width: 2 },
    { heading: marker('Service name'), width: 8.5, grow: 3 },
    { heading: marker('State since'), width: 9.75 },
    { heading: marker('Last check'), width: 9.75 },
    { heading: marker('Next check'), width: 9.75 },
    { heading: marker('Output'), width: 7, grow: 5 },
  ];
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
