import { Injectable } from '@angular/core';
import { hostKind, serviceKind } from '../../../monitoring/states';
import { choice, FilteredWidgetService, hostName, priority, serviceName, tags } from '../status-filter';
import type { OperationsSummaryAnswer, OperationsSummaryConfig } from './operations-summary.records';

export abstract class OperationsSummaryService extends FilteredWidgetService<
  OperationsSummaryAnswer,
  OperationsSummaryConfig
> {
  readonly path = '/dashboards/operationsSummaryWidget.json';
}

@Injectable({ providedIn: 'root' })
export class HostOperationsSummaryWidgetService extends OperationsSummaryService {
  protected override readonly query = { type: 'hosts', disableGlobalLoader: true };
  protected override readonly expects = ['config', 'hoststatusSummary'];
  readonly kind = hostKind;
  readonly filter = [
    { ...hostName, regex: true },
    ...tags('host', 'filled'),
    choice('containers', 'list'),
    choice('hostgroups', 'list'),
    ...tags('hostgroup', 'filled'),
    priority(hostKind),
  ];
}

@Injectable({ providedIn: 'root' })
export class ServiceOperationsSummaryWidgetService extends OperationsSummaryService {
  protected override readonly query = { type: 'services', disableGlobalLoader: true };
  protected override readonly expects = ['config', 'servicestatusSummary'];
  readonly kind = serviceKind;
  readonly filter = [
    { ...hostName, regex: true },
    { ...serviceName, at: 'Service.servicename', regex: true },
    ...tags('host', 'filled'),
    ...tags('service', 'filled'),
    choice('containers', 'list'),
    choice('hostgroups', 'list'),
    ...tags('hostgroup', 'filled'),
    choice('servicegroups', 'list'),
    ...tags('servicegroup', 'filled'),
    { ...priority(serviceKind), as: 'texts' as const },
  ];
}
