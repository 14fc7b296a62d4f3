import type { ObjectKind } from '../../../../monitoring/states';
import { hostStatusColumns } from '../../../../monitoring/status-lists/host-status-columns';
import { serviceStatusColumns } from '../../../../monitoring/status-lists/service-status-columns';
import type { NamedColumn } from '../../../../shared/lists';
import { marker } from '../../../../shared/translation/marker';

/** Its key says which cell a row shows in it. */
export interface WidgetColumn extends NamedColumn {
  /** Where a row has the text, for columns that just show one. */
  at?: string;
}

const hostOfService: WidgetColumn = {
  key: 'host',
  heading: marker('Host name'),
  sort: 'Hosts.name',
  width: 8,
  grow: 2,
};

/** The columns of the status lists that a widget has room for. */
export function statusColumns(kind: ObjectKind, ...more: readonly WidgetColumn[]): WidgetColumn[] {
  const known = kind.name === 'host' ? hostStatusColumns() : serviceStatusColumns();
  const pick = (...keys: string[]): WidgetColumn[] =>
    keys.flatMap((key) => known.filter((column) => column.key === key)).map((column) => ({ ...column, hidden: false }));
  return [
    ...pick('state', 'acknowledged', 'downtime', 'priority'),
    ...(kind.name === 'host' ? [] : [hostOfService]),
    ...pick('name'),
    ...more,
    ...pick('changed', 'output'),
  ];
}

/** What an operator needs first comes first; anything else follows. */
const importance = ['state', 'name', 'host', 'acknowledged', 'changed', 'downtime', 'output', 'priority', 'details'];

/** The columns that fit into so many rem. A low card rather leaves some out than shows a part of each. */
export function fittingColumns(columns: readonly WidgetColumn[], room: number): WidgetColumn[] {
  const rank = ({ key }: WidgetColumn): number => (importance.indexOf(key) + importance.length) % importance.length;
  let left = room;
  const fitting = new Set<WidgetColumn>();
  for (const column of [...columns].sort((one, other) => rank(one) - rank(other))) {
    if (column.width > left && fitting.size > 1) continue;
    left -= column.width;
    fitting.add(column);
  }
  return columns.filter((column) => fitting.has(column));
}
