import { Injectable } from '@angular/core';
import { hostKind, serviceKind } from '../../../../monitoring/states';
import { choice, FilteredWidgetService, hostName, priority, serviceName, tags } from '../../status-filter';
import type { StatusSummary } from './tactical-matrix';

export type TacticalConfig = Readonly<Record<string, unknown>>;

export interface TacticalAnswer {
  config: TacticalConfig;
  hoststatusSummary?: StatusSummary;
  hoststatusCountPercentage?: readonly number[];
  servicestatusSummary?: StatusSummary;
  servicestatusCountPercentage?: readonly number[];
}

export abstract class TacticalOverviewService extends FilteredWidgetService<TacticalAnswer, TacticalConfig> {
  readonly path = '/dashboards/tacticalOverviewWidget.json';
}

@Injectable({ providedIn: 'root' })
export class TacticalOverviewHostsWidgetService extends TacticalOverviewService {
  protected override readonly query = { type: 'hosts' };
  protected override readonly expects = ['config', 'hoststatusSummary'];
  readonly kind = hostKind;
  readonly filter = [
    { ...hostName, regex: true },
    ...tags('host', 'filled'),
    choice('hostgroups', 'list'),
    ...tags('hostgroup', 'filled'),
    priority(hostKind),
  ];
}

@Injectable({ providedIn: 'root' })
export class TacticalOverviewServicesWidgetService extends TacticalOverviewService {
  protected override readonly query = { type: 'services' };
  protected override readonly expects = ['config', 'servicestatusSummary'];
  readonly kind = serviceKind;
  readonly filter = [
    { ...hostName, regex: true },
    { ...serviceName, at: 'Service.servicename', regex: true },
    ...tags('service', 'filled'),
    choice('hostgroups', 'list'),
    ...tags('hostgroup', 'filled'),
    choice('servicegroups', 'list'),
    ...tags('servicegroup', 'filled'),
    priority(serviceKind),
  ];
}
