import type { DowntimeStages } from '../../../../monitoring/downtimes/downtime-simple-icon.component';
import type { StatusDetails } from '../../../../monitoring/monitoring.records';

export interface ListedObject {
  id: number;
  priority?: number | string;
  /** Hosts have one of the two. */
  name?: string;
  hostname?: string;
  servicename?: string;
}

/** A row of any of these lists, as far as they read it. All times are texts in the user's zone. */
export interface ListWidgetRow {
  Host: ListedObject;
  Service?: ListedObject;
  Hoststatus?: StatusDetails & { isInMonitoring?: boolean };
  Servicestatus?: StatusDetails;
  Downtime?: DowntimeStages;
}
