import { Injectable } from '@angular/core';
import { hostKind, ObjectKind, serviceKind } from '../../../../monitoring/states';
import { unhandledClass } from '../../../../monitoring/status-lists/status-row';
import {
  care,
  hostName,
  output,
  priority,
  serviceName,
  stateAge,
  states,
  tags,
  WidgetFilter,
} from '../../status-filter';
import { statusColumns } from './list-columns';
import type { ListWidgetRow } from './list-widget.records';
import { ListWidgetService } from './list-widget.service';

const stateParts = (kind: ObjectKind): WidgetFilter => [
  output(kind),
  states(kind, 'states'),
  ...care(kind),
  stateAge(kind),
];

const hostParts: WidgetFilter = [{ ...hostName, regex: true }, ...tags('host', 'all'), ...stateParts(hostKind)];
const serviceParts: WidgetFilter = [
  { ...hostName, regex: true },
  { ...serviceName, regex: true },
  ...tags('host', 'all'),
  ...tags('service', 'all'),
  ...stateParts(serviceKind),
];

/** Lists of hosts or services with their state. */
abstract class StatusListService extends ListWidgetService {
  get rowsKey(): string {
    return `all_${this.kind.controller}`;
  }

  protected get sort(): string {
    return `${this.kind.statusRecord}.current_state`;
  }

  override rowId(row: ListWidgetRow): unknown {
    return row[this.kind.record]?.id;
  }

  override rowClass(row: ListWidgetRow): string {
    return unhandledClass(this.kind, row[this.kind.statusRecord]);
  }
}

@Injectable({ providedIn: 'root' })
export class HostsStatusListWidgetService extends StatusListService {
  readonly path = '/dashboards/hostsStatusListWidget.json';
  readonly listPath = '/hosts/index.json';
  readonly kind = hostKind;
  readonly filter = [...hostParts, priority(hostKind)];
  readonly columns = statusColumns(hostKind);
}

@Injectable({ providedIn: 'root' })
export class ServicesStatusListWidgetService extends StatusListService {
  readonly path = '/dashboards/servicesStatusListWidget.json';
  readonly listPath = '/services/index.json';
  readonly kind = serviceKind;
  readonly filter = [...serviceParts, priority(serviceKind)];
  readonly columns = statusColumns(serviceKind);
}
