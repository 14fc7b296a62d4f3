import type { NamedColumn } from '../../shared/lists';
import { marker } from '../../shared/translation/marker';

/** The columns of the lists of hosts with their state. Saved and shared choices count on this order. */
const columns: NamedColumn[] = [
  {
    key: 'state',
    heading: marker('Hoststatus'),
    icon: 'fa-solid fa-desktop',
    sort: 'Hoststatus.current_state',
    width: 2.5,
    overBoxes: true,
    marks: true,
  },
  {
    key: 'acknowledged',
    heading: marker('is acknowledged'),
    icon: 'fa-solid fa-user',
    sort: 'Hoststatus.acknowledgement_type',
    width: 2,
  },
  {
    key: 'downtime',
    heading: marker('is in downtime'),
    icon: 'fa-solid fa-power-off',
    sort: 'Hoststatus.scheduled_downtime_depth',
    width: 2,
  },
  {
    key: 'notifications',
    heading: marker('Notifications enabled'),
    icon: 'fa-solid fa-envelope',
    sort: 'Hoststatus.notifications_enabled',
    width: 2,
  },
  { key: 'shared', heading: marker('Shared'), icon: 'fa-solid fa-share-nodes', width: 2 },
  { key: 'passive', heading: marker('Passively transferred host'), short: 'P', width: 2 },
  { key: 'priority', heading: marker('Priority'), icon: 'fa-solid fa-fire', sort: 'hostpriority', width: 2 },
  { key: 'name', heading: marker('Host name'), sort: 'Hosts.name', width: 8, grow: 3 },
  {
    key: 'description',
    heading: marker('Host description'),
    sort: 'hostdescription',
    width: 9,
    grow: 2,
    hidden: true,
  },
  { key: 'address', heading: marker('IP address'), sort: 'Hosts.address', width: 7 },
  {
    key: 'changed',
    heading: marker('Last state change'),
    sort: 'Hoststatus.last_state_change',
    width: 9.75,
  },
  { key: 'checked', heading: marker('Last check'), sort: 'Hoststatus.last_check', width: 9.75, hidden: true },
  { key: 'output', heading: marker('Host output'), sort: 'Hoststatus.output', width: 6, grow: 5 },
  { key: 'instance', heading: marker('Instance'), sort: 'Hosts.satellite_id', width: 5.25, grow: 1, hidden: true },
  { key: 'services', heading: marker('Service Summary '), width: 7.5, permission: 'services.index' },
  { key: 'notes', heading: marker('Host notes'), width: 9, grow: 2, hidden: true },
  { key: 'type', heading: marker('Host type'), width: 8, hidden: true },
];

/** `alsoShown`: keys of columns that this list shows from the start. */
export const hostStatusColumns = (...alsoShown: string[]): NamedColumn[] =>
  columns.map((column) => ({ ...column, hidden: column.hidden === true && !alsoShown.includes(column.key) }));
