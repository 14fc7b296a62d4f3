import type { NamedColumn } from '../../shared/lists';
import { marker } from '../../shared/translation/marker';

/** The columns of the lists of services with their state. Saved and shared choices count on this order. */
export const serviceStatusColumns = (): NamedColumn[] => [
  {
    key: 'state',
    heading: marker('Servicestatus'),
    icon: 'fa-solid fa-gear',
    sort: 'Servicestatus.current_state',
    width: 2.5,
    marks: true,
  },
  {
    key: 'acknowledged',
    heading: marker('is acknowledged'),
    icon: 'fa-solid fa-user',
    sort: 'Servicestatus.acknowledgement_type',
    width: 2,
  },
  {
    key: 'downtime',
    heading: marker('is in downtime'),
    icon: 'fa-solid fa-power-off',
    sort: 'Servicestatus.scheduled_downtime_depth',
    width: 2,
  },
  {
    key: 'notifications',
    heading: marker('Notifications enabled'),
    icon: 'fa-solid fa-envelope',
    sort: 'Servicestatus.notifications_enabled',
    width: 2,
  },
  { key: 'charts', heading: marker('Charts'), icon: 'fa-solid fa-chart-area', width: 2.25 },
  { key: 'passive', heading: marker('Passively transferred service'), short: 'P', width: 2 },
  { key: 'priority', heading: marker('Priority'), icon: 'fa-solid fa-fire', sort: 'servicepriority', width: 2 },
  { key: 'name', heading: marker('Service name'), sort: 'servicename', width: 8.5, grow: 3 },
  { key: 'type', heading: marker('Service type'), width: 11, hidden: true },
  {
    key: 'description',
    heading: marker('Service description'),
    sort: 'servicedescription',
    width: 9,
    grow: 2,
    hidden: true,
  },
  { key: 'changed', heading: marker('Last state change'), sort: 'Servicestatus.last_state_change', width: 9.75 },
  { key: 'checked', heading: marker('Last check'), sort: 'Servicestatus.last_check', width: 9.75 },
  { key: 'next', heading: marker('Next check'), sort: 'Servicestatus.next_check', width: 9.75, hidden: true },
  { key: 'output', heading: marker('Service output'), sort: 'Servicestatus.output', width: 7, grow: 5 },
];
