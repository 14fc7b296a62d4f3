import type { ObjectKind, ObjectState } from '../../../../monitoring/states';
import type { FilterValues } from '../../../../shared/lists';
import { marker } from '../../../../shared/translation/marker';

type Counts = Readonly<Record<number, number>>;

export interface StatusSummary {
  total: number;
  /** By state number; the others only for problems. */
  state: Counts;
  not_handled: Counts;
  acknowledged: Counts;
  in_downtime: Counts;
}

export interface MatrixCell {
  state: ObjectState;
  count: number;
  /** What the list of these objects is limited by, beside the widget's own filter. */
  filter: FilterValues;
}

export interface MatrixRow {
  counts: 'not_handled' | 'acknowledged' | 'in_downtime';
  label: string;
  icon: string;
  title: string;
  cells: MatrixCell[];
}

const careRows = [
  {
    counts: 'not_handled',
    icon: 'fa-solid fa-triangle-exclamation',
    title: '',
    care: { acknowledged: ['not_acknowledged'], downtime: ['not_in_downtime'] },
  },
  {
    counts: 'acknowledged',
    label: marker('Acknowledgments'),
    icon: 'fa-solid fa-user-check',
    title: marker('is acknowledged'),
    care: { acknowledged: ['acknowledged'], downtime: [] },
  },
  {
    counts: 'in_downtime',
    label: marker('Downtimes'),
    icon: 'fa-solid fa-power-off',
    title: marker('is in downtime'),
    care: { acknowledged: [], downtime: ['in_downtime'] },
  },
] as const;

const cellOf = (kind: ObjectKind, state: ObjectState, counts: Counts, filter: FilterValues = {}): MatrixCell => ({
  state,
  count: Number(counts[state.value]) || 0,
  filter: { [`${kind.statusRecord}.current_state`]: [state.name], ...filter },
});

/** How many are in each state. */
export const stateCells = (kind: ObjectKind, summary: StatusSummary): MatrixCell[] =>
  kind.states.map((state) => cellOf(kind, state, summary.state));

/** What is done about the problems; the good state has no column here. */
export function careMatrix(kind: ObjectKind, summary: StatusSummary): MatrixRow[] {
  const unhandled = kind.name === 'host' ? marker('Unhandled Hosts') : marker('Unhandled Services');
  return careRows.map(({ care, ...row }) => ({
    label: unhandled,
    ...row,
    cells: kind.states.slice(1).map((state) =>
      cellOf(kind, state, summary[row.counts], {
        [`${kind.statusRecord}.problem_has_been_acknowledged`]: care.acknowledged,
        [`${kind.statusRecord}.scheduled_downtime_depth`]: care.downtime,
      }),
    ),
  }));
}
