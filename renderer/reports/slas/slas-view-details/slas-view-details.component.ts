import { Component, computed, inject, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { LabelLinkComponent, MenuButtonComponent, MenuEntry } from '../../../shared/actions';
import { ContainersService } from '../../../shared/containers';
import { optionSource } from '../../../shared/controls';
import { BackButtonDirective } from '../../../shared/history';
import {
  Column,
  ListCardComponent,
  listProviders,
  ListState,
  RowAction,
  RowTemplateDirective,
} from '../../../shared/lists';
import { SkeletonComponent } from '../../../shared/loaders';
import { PageComponent } from '../../../shared/pages/page.component';
import { RefreshButtonComponent } from '../../../shared/pages/refresh-button.component';
import { leaveOnRefusal } from '../../../shared/pages/refusal';
import { hostFilter, listLink } from '../../../monitoring/status-lists';
import { PermissionsService } from '../../../shared/permissions/permissions.service';
import { valuesOf } from '../../../shared/records';
import { marker } from '../../../shared/translation/marker';
import { Translator } from '../../../shared/translation/translator.service';
import { hasPassed, isCalculated, SlaFactsComponent, VerdictComponent, WeekRangesComponent } from '../../report';
import { availabilityFields, availabilityParameters, availabilityQuery } from '../availability-filter';
import { HostCount, HostCountsComponent } from '../host-counts.component';
import type { SlaDetailsAnswer } from '../slas.records';
import { SlasService } from '../slas.service';
import { statusLogs, viewStatusLog } from '../status-log/status-logs';
import { EvaluationRow, evaluationRows } from './evaluation-rows';
import { SlaAvailabilityOverviewPieEchartComponent } from './sla-availability-overview-pie-echart.component';
import { SlaHostsOverviewBarEchartComponent } from './sla-hosts-overview-bar-echart.component';
import { actionSigns } from '../../../shared/actions/action-signs';

/** How an agreement stands in its current period: as a whole, its worst hosts, and each host with its services. */
@Component({
  selector: 'vtx-slas-view-details',
  imports: [
    BackButtonDirective,
    HostCountsComponent,
    LabelLinkComponent,
    ListCardComponent,
    MenuButtonComponent,
    PageComponent,
    RefreshButtonComponent,
    RowTemplateDirective,
    SkeletonComponent,
    SlaAvailabilityOverviewPieEchartComponent,
    SlaFactsComponent,
    SlaHostsOverviewBarEchartComponent,
    TranslocoPipe,
    VerdictComponent,
    WeekRangesComponent,
  ],
  providers: [listProviders],
  templateUrl: './slas-view-details.component.html',
  styleUrls: ['../host-rows.scss', './slas-view-details.component.scss'],
})
export class SlasViewDetailsComponent {
  readonly id = input.required<string>();
  private readonly slas = inject(SlasService);
  private readonly allContainers = inject(ContainersService);
  private readonly permissions = inject(PermissionsService);
  private readonly translator = inject(Translator);
  /** The ten worst hosts come by name only; the table tells who they are. */
  private readonly hostIds = new Map<string, number>();
  protected readonly list = new ListState<EvaluationRow, SlaDetailsAnswer>({
    parameters: availabilityParameters,
    load: (parameters) => this.slas.getViewDetails(this.id(), availabilityQuery(parameters)),
    rows: ({ sla, slaDetails }) => sla && evaluationRows(slaDetails),
    whenEmpty: (): string | undefined =>
      this.list.answer()?.slaDetails ? undefined : this.translator.translate('Not calculated'),
    rowId: ({ kind, id }) => `${kind} ${id}`,
    rowClass: ({ kind, state }) => `${kind}-row is-${state}`,
    afterLoad: ({ slaDetails }) => valuesOf(slaDetails).forEach(({ host }) => this.hostIds.set(host.name, host.id)),
  });
  protected readonly sla = computed(() => this.list.answer()?.sla);
  protected readonly hasPassed = hasPassed;
  protected readonly isCalculated = isCalculated;
  protected readonly result = computed(() => {
    const achieved = this.sla()?.status_percent;
    return isCalculated(achieved) ? { status_percent: Number(achieved) } : undefined;
  });
  protected readonly worst = computed(() =>
    valuesOf(this.sla()?.hostsOverview?.top10).map((host) => ({
      ...host,
      ...this.pageOf(host.name),
    })),
  );
  protected readonly counts = computed((): HostCount[] => {
    const overview = this.sla()?.hostsOverview;
    return [
      {
        label: marker('Failed // an agreement'),
        colour: 'danger',
        icon: 'fa-solid fa-circle-xmark',
        hosts: overview?.failed,
      },
      {
        label: marker('Warning'),
        colour: 'warning',
        icon: 'fa-solid fa-triangle-exclamation',
        hosts: overview?.warning,
      },
      { label: marker('Passed'), colour: 'success', icon: 'fa-solid fa-circle-check', hosts: overview?.passed },
      {
        label: marker('Not calculated'),
        colour: 'secondary',
        icon: 'fa-solid fa-hourglass',
        hosts: overview?.not_calculated,
      },
    ];
  });
  protected readonly pages = computed((): MenuEntry[] => {
    const id = this.id();
    return [
      ...(this.sla()?.allowEdit
        ? [
            {
              label: marker('Edit'),
              icon: actionSigns.edit,
              route: `/sla_module/slas/edit/${id}`,
              permission: 'slamodule.slas.edit',
            },
            {
              label: marker('Assign to hosts'),
              icon: 'fa-solid fa-desktop',
              route: `/sla_module/host_mapping_rules/assignToHosts/${id}`,
              permission: 'slamodule.hostmappingrules.assignToHosts',
            },
          ]
        : []),
      {
        label: marker('Affected hosts'),
        icon: 'fa-solid fa-award',
        route: `/sla_module/slas/hosts/${id}`,
        permission: 'slamodule.slas.hosts',
      },
    ];
  });
  protected readonly mayGenerate = computed(() => this.permissions.may('slamodule.slas.generate'));
  protected readonly fields = availabilityFields(
    optionSource({
      load: () => this.allContainers.loadAllContainers(),
      selected: () => this.list.params()['filter[Hosts.container_id][]'] as number[],
    }),
  );
  protected readonly columns: Column[] = [
    { heading: marker('Host'), sort: 'Hosts.name', width: 12, grow: 2 },
    { heading: marker('Total time'), width: 8.5, grow: 1 },
    { heading: marker('Availability time'), width: 9, grow: 1 },
    { heading: marker('Outage time'), width: 10.25, grow: 1 },
    { heading: marker('Last update'), width: 9.5 },
    { heading: marker('Goal (%)'), width: 5, align: 'end' },
    { heading: marker('Achieved (%)'), sort: 'determined_availability', width: 8, align: 'end' },
    { heading: marker('Status'), width: 7.5 },
  ];
  protected readonly actions: RowAction<EvaluationRow>[] = [
    {
      label: viewStatusLog,
      icon: 'fa-solid fa-clock-rotate-left',
      allow: ({ kind }) => this.permissions.may(statusLogs[kind].permission),
      route: ({ kind, id }) => `${statusLogs[kind].route}/${id}`,
    },
  ];

  constructor() {
    leaveOnRefusal(this.list.failure);
  }

  /** The host's log; of a host that no table has shown yet, the hosts of this name. */
  private pageOf(name: string): { page: string; title: string } {
    const id = this.hostIds.get(name);
    const { permission, route } = statusLogs.host;
    if (id && this.permissions.may(permission)) return { page: `${route}/${id}`, title: viewStatusLog };
    const page = this.permissions.may('hosts.index') ? listLink(hostFilter, { 'Hosts.name': name }) : '';
    return { page, title: '' };
  }
}
