import { Injectable } from '@angular/core';
import { marker } from '../../../../shared/translation/marker';
import { hostKind, ObjectKind, serviceKind } from '../../../../monitoring/states';
import { unhandledClass } from '../../../../monitoring/status-lists/status-row';
import {
  AgePart,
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
import { statusColumns, textColumn, timeColumn, WidgetColumn } from './list-columns';
import type { ListWidgetRow } from './list-widget-row';
import { ListWidgetService } from './list-widget.service';

const stateParts = (kind: ObjectKind): WidgetFilter => [
  output(kind),
  states(kind, 'states'),
  ...care(kind),
  stateAge(kind),
];

/** Without services beside them, tags can only be those of the hosts. */
const [hostTags, excludedHostTags] = tags('host', 'all');
const hostParts: WidgetFilter = [
  { ...hostName, regex: true },
  { ...hostTags, placeholder: marker('Filter by tags') },
  { ...excludedHostTags, placeholder: marker('Filter by excluded tags') },
  ...stateParts(hostKind),
];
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

/** How long the result of a passive check is overdue. */
const delay = ({ statusRecord }: ObjectKind): AgePart => ({
  kind: 'age',
  at: `${statusRecord}.delayed_greater_than`,
  key: 'delayed',
  id: 'delayed_greater_than-',
  label: marker('Delayed by more than'),
  any: 0,
});

const delayColumns = ({ record, statusRecord }: ObjectKind): WidgetColumn[] => [
  timeColumn('checked', marker('Last check'), `${statusRecord}.lastCheck`, `${statusRecord}.last_check`),
  textColumn('interval', marker('Check interval'), `${record}.checkIntervalHuman`, {
    sort: 'check_interval',
    width: 8,
  }),
  textColumn('delayed', marker('Delayed'), `${record}.delayedHuman`, {
    sort: 'delayed',
    look: 'text-danger',
    width: 9.5,
  }),
];

@Injectable({ providedIn: 'root' })
export class DelayedPassiveHostsWidgetService extends StatusListService {
  readonly path = '/dashboards/delayedPassiveHostsWidget.json';
  readonly listPath = '/hosts/passiveList.json';
  readonly kind = hostKind;
  readonly filter = [...hostParts, delay(hostKind), priority(hostKind)];
  readonly columns = statusColumns(hostKind, ...delayColumns(hostKind));
}

@Injectable({ providedIn: 'root' })
export class DelayedPassiveServicesWidgetService extends StatusListService {
  readonly path = '/dashboards/delayedPassiveServicesWidget.json';
  readonly listPath = '/services/passiveList.json';
  readonly kind = serviceKind;
  readonly filter = [...serviceParts, delay(serviceKind), priority(serviceKind)];
  readonly columns = statusColumns(serviceKind, ...delayColumns(serviceKind));
}
